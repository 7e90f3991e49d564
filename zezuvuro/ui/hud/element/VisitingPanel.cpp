#include "zezuvuro/ui/hud/element/VisitingPanel.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialButtons.h"
#include "zezuvuro/ui/widget/LevelDisplay.h"
#include "zezuvuro/ui/widget/Portrait.h"
#include "zezuvuro/ui/widget/typedText.h"

namespace zezuvuro {

namespace {

void showPortrait(Portrait& portrait, const PlayerInfo& visited)
{
    const Ref<FriendObject>& user = visited.userSummary;
    if (!user)
        return portrait.load(visited.picture(), {.hideRedorovAvatar = visited.hideRedorovAvatar});
    portrait.load(user->profilePic(),
        {.showCrown = user->hasCrown(),
            .hideRedorovAvatar = user->hideRedorovAvatar(),
            .link = {.opensUserProfile = true, .uid = visited.internalId(), .user = user}});
}

} // namespace

void VisitingPanel::init()
{
    SpriteBase::init();
    _nextQuestion = own(make<Countdown>(method<&VisitingPanel::ask>(this)));
    requireLayoutItem<SocialButtons>("socialButtons")->listen(SocialButtons::WRITE, {this, [this] {
                                                                                         MessageScreen::open(_owner);
                                                                                     }});
}

void VisitingPanel::setup(const PlayerInfo& visited)
{
    _owner = visited.userSummary;
    const std::string name = ownerName(visited);
    showPortrait(*requireLayoutItem<Portrait>("portrait"), visited);
    showTypedText(*requireLayoutItem<TextField>("friendNameText"), name);
    requireLayoutItem<LevelDisplay>("levelDisplay")->setText(numberToText(visited.level()));
    requireLayoutItem<SocialButtons>("socialButtons")
        ->setup({.uid = visited.internalId(), .name = name, .user = _owner});
    NeighbourNews::askAgain(*_nextQuestion);
}

void VisitingPanel::ask()
{
    if (!_owner || !CoreEngine::isVisiting())
        return;
    const auto onAnswered = [this] {
        if (isDisposed())
            return;
        requireLayoutItem<SocialButtons>("socialButtons")->refresh();
        NeighbourNews::askAgain(*_nextQuestion);
    };
    SocialManager::instance()->updateUser(_owner, {this, onAnswered});
}

} // namespace zezuvuro
