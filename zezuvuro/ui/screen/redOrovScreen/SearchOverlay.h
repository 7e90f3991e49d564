#pragma once

#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class WaitingOverlay;

/// Looks another player up by their whole profile name. It stays open until one is found.
///
/// Layout "searchOverlay". Items: "searchDescription", "searchBox.searchInput", "waitingOverlay", "sendButton", and
/// "noResultsDescription" with "noResultsText" and "searchedProfileNameText".
class SearchOverlay : public Dialog {
public:
    using OnFound = WeakCallback<void(const Ref<FriendObject>&)>;
    static void open(OnFound onFound);

    void init() override;

private:
    void search();
    void onUserFound(const Ref<FriendObject>& user);
    void showNoResult(std::string_view textId);

    OnFound _onFound;
    std::string _searchedUsername;
    Ref<TextInput> _searchInput;
    Ref<WaitingOverlay> _waiting;
};

} // namespace zezuvuro
