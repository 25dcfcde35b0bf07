#include "data/model/registration.h"

#include "data/model/user_data.h"

P_REG Registration(int stage, const Vec3& place) {
    using namespace SummonerInfoUI;
    const Data::UserData& user = Data::UserData::Instance();
    const auto worn = [&](ITEM_SLOT slot) { return user.GetEquipItem(SLOT_TYPE::PVE, slot)->sidx; };
    const std::shared_ptr<PetData> pet = user.GetRepresentPet();
    P_REG frame;
    frame.stage_key = stage;
    frame.posx = place.x;
    frame.posy = place.y;
    frame.posz = place.z;
    frame.s = {double(stage),
               double(user.HairType),
               double(user.HairColor),
               double(worn(ITEM_SLOT::WEAPON)),
               double(worn(ITEM_SLOT::TOP)),
               place.x,
               place.y,
               place.z,
               pet ? double(pet->idx()) : 0};
    return frame;
}
