#include "zezuvuro/ui/screen/redOrovScreen/SearchOverlay.h"

#include "base/Words.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

namespace zezuvuro {

void SearchOverlay::open(OnFound onFound)
{
    openScreen<SearchOverlay>("searchOverlay", ScreenManager::SCREEN_LAYER_DIALOG, [onFound](SearchOverlay& overlay) {
        overlay._onFound = onFound;
        overlay._searchInput->textInput()->setFocus();
    });
}

void SearchOverlay::init()
{
    Dialog::init();
    _searchInput = requireLayoutItem<TextInput>("searchBox.searchInput");
    _searchInput->textInput()->listen(InputField::entered, method<&SearchOverlay::search>(this));
    onTap("sendButton", method<&SearchOverlay::search>(this));
    _waiting = requireLayoutItem<WaitingOverlay>("waitingOverlay");
    addChild(_closeButton); // Above the waiting overlay.
}

void SearchOverlay::search()
{
    _searchedUsername = normalizeWords(_searchInput->getText());
    if (_searchedUsername.empty())
        return;
    _searchInput->setTextString("");
    _waiting->show(WaitingOverlay::usualDelaySeconds);
    SocialManager::instance()->getUserByName(_searchedUsername, method<&SearchOverlay::onUserFound>(this),
        {this, [this] { showNoResult("REDOROV_SEARCH_NO_RESULTS"); }},
        {this, [this] { showNoResult("REDOROV_SEARCH_FAILED"); }});
}

void SearchOverlay::onUserFound(const Ref<FriendObject>& user)
{
    _waiting->hide();
    if (user->uid() == CoreEngine::playerInfo()->internalId())
        showNoResult("REDOROV_SEARCH_FOUND_YOURSELF");
    else
        answer({this, [this, user] { _onFound(user); }});
}

void SearchOverlay::showNoResult(std::string_view textId)
{
    if (!isOpen())
        return;
    _waiting->hide();
    requireLayoutItem<SpriteBase>("searchDescription")->setVisible(false);
    requireLayoutItem<SpriteBase>("noResultsDescription")->setVisible(true);
    requireLayoutItem<TextField>("noResultsDescription.noResultsText")->setTextId(textId);
    requireLayoutItem<TextField>("noResultsDescription.searchedProfileNameText")
        ->setText(capitalizeWords(_searchedUsername));
    _searchInput->textInput()->setFocus();
}

} // namespace zezuvuro
