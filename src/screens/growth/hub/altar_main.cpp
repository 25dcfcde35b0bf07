#include "screens/growth/hub/altar_main.h"

#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "ui/menu/doorway.h"

COMPONENT(AltarMain)

void AltarMain::Shown() {
    Doorway::RefreshBelow(Owner());
}

// The points of the events come with every visit.
void AltarMain::Refresh() {
    HttpManager::SendPost(P_GET_HATCHER_POINTS_INFO(), LoadingOption::Full);
}
