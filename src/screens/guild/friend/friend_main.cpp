/*
 * Opens the friend window and switches by tab between the friend list and the views for adding
 * friends.
 */
#include "screens/guild/friend/friend_main.h"

#include "engine/log.h"
#include "screens/guild/friend/friend_views.h"
#include "ui/pieces/list/tab_bar.h"

namespace FriendUI {

COMPONENT(FriendMain)

void FriendMain::Open() {
    Owner().SetActive(true);
    _Tabs->Open<TAB_NAME>({this, &FriendMain::OpenTab});
}

void FriendMain::OpenTab(TAB_NAME tab) {
    // Set for either tab, so the list never shares the window with it.
    _FriendAddRecommendView->SetActive(tab == TAB_NAME::FRIENDADD);
    if (tab == TAB_NAME::FRIENDLIST) {
        Log::Info("Send Friend List Request.");
        _FriendListView->Open();
    } else {
        // Any tab but FRIENDLIST opens both views together.
        _FriendListView->Close();
        _FriendAddView->Open();
        _FriendRecommendView->Open();
    }
}

}  // namespace FriendUI
