/*
 * Holds the tables of assets that scenes load in advance, and declares the helpers that turn them
 * into load lists. A group is a constexpr array of AssetEntry; Add() appends it to a vector of
 * AssetData, converting each entry on the way. Assets whose names are known only at run time, such
 * as a pet's model, come from functions that return AssetData directly. The groups overlap and
 * Add() does not look for duplicates, so a list made of several groups can name an asset twice.
 */
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/assets/asset_data.h"

// What the scenes load before they open, in groups that recur: where each asset lies and what it is.
struct AssetEntry {
    // Plain pointers, so that the groups can be constexpr. They do not own their text, which has
    // to outlive the entry, as string literals do.
    const char* bundle;
    const char* asset;
    // An entry with two texts is a template; every other kind has to be written out, or the asset
    // would be asked for as the wrong kind.
    AssetKind kind = AssetKind::Template;

    // Has to stay implicit: push_back(MALE) on a list of AssetData compiles only because of it.
    operator AssetData() const { return {bundle, asset, kind}; }
};

namespace AssetGroups {

// Entries may share a bundle, but each asset needs its own, as with the two of "zinclude/basicui".
// The table c_tutorial is the one from which the first tutorial takes its young monsters.
inline constexpr AssetEntry START[] = {
    {"zinclude/basicui", "BasicUI"},
    {"zinclude/basicui", "SleepMode"},
    {"colorset", "ColorSet"},
    {"debug", "LogWindow"},
    {"db_tutorial", "c_tutorial", AssetKind::Text},
    {"db_tutorial", "c_CafeTable", AssetKind::Text},
    {"db_string", "c_ZStringTable", AssetKind::Text},
    {"db_trans_str1", "c_ZTransStr1", AssetKind::Text},
};

// Bundle and asset carry the same number. 100 to 112 are complete, while 201, 204, 300 and 999
// stand alone; the list is not derived from anything, so a new atlas has to be entered by hand.
inline constexpr AssetEntry PET_FACES[] = {
    {"atlas/petface/100", "100", AssetKind::Atlas}, {"atlas/petface/101", "101", AssetKind::Atlas},
    {"atlas/petface/102", "102", AssetKind::Atlas}, {"atlas/petface/103", "103", AssetKind::Atlas},
    {"atlas/petface/104", "104", AssetKind::Atlas}, {"atlas/petface/105", "105", AssetKind::Atlas},
    {"atlas/petface/106", "106", AssetKind::Atlas}, {"atlas/petface/107", "107", AssetKind::Atlas},
    {"atlas/petface/108", "108", AssetKind::Atlas}, {"atlas/petface/109", "109", AssetKind::Atlas},
    {"atlas/petface/110", "110", AssetKind::Atlas}, {"atlas/petface/111", "111", AssetKind::Atlas},
    {"atlas/petface/112", "112", AssetKind::Atlas}, {"atlas/petface/201", "201", AssetKind::Atlas},
    {"atlas/petface/204", "204", AssetKind::Atlas}, {"atlas/petface/300", "300", AssetKind::Atlas},
    {"atlas/petface/999", "999", AssetKind::Atlas},
};

// All of these lie in one bundle. The names are keys into it, so their spelling can change only
// together with the assets.
inline constexpr AssetEntry TUTORIAL_IMAGES[] = {
    {"tutorialimage", "AdvantureTuto_01", AssetKind::Texture},
    {"tutorialimage", "AdvantureTuto_02", AssetKind::Texture},
    {"tutorialimage", "BattleTuto_01", AssetKind::Texture},
    {"tutorialimage", "BattleTuto_02", AssetKind::Texture},
    {"tutorialimage", "BattleTuto_03", AssetKind::Texture},
    {"tutorialimage", "BattleTuto_04", AssetKind::Texture},
    {"tutorialimage", "HatcingTuto_01", AssetKind::Texture},
    {"tutorialimage", "HatcingTuto_02", AssetKind::Texture},
    {"tutorialimage", "SkillBookTuto_01", AssetKind::Texture},
    {"tutorialimage", "SkillBookTuto_02", AssetKind::Texture},
    {"tutorialimage", "SkillBookTuto_03", AssetKind::Texture},
    {"tutorialimage", "guildquest", AssetKind::Texture},
    {"tutorialimage", "buyskillpoint", AssetKind::Texture},
    {"tutorialimage", "donation", AssetKind::Texture},
    {"tutorialimage", "guildshop", AssetKind::Texture},
    {"tutorialimage", "cookshop", AssetKind::Texture},
    {"tutorialimage", "altarhatch", AssetKind::Texture},
    {"tutorialimage", "altarrevlolution", AssetKind::Texture},
    {"tutorialimage", "skillvaluetraining", AssetKind::Texture},
    {"tutorialimage", "skillpertraining", AssetKind::Texture},
    {"tutorialimage", "equipshop", AssetKind::Texture},
    {"tutorialimage", "equipreinforce", AssetKind::Texture},
    {"tutorialimage", "premiumshop", AssetKind::Texture},
    {"tutorialimage", "petinfo", AssetKind::Texture},
    {"tutorialimage", "summonerinfo", AssetKind::Texture},
    {"tutorialimage", "altarrebirth", AssetKind::Texture},
};

// Single entries beside the array, because the lobby loads just the one that fits the player's
// gender, while the first tutorial loads both.
inline constexpr AssetEntry MALE = {"character/male", "Male"};
inline constexpr AssetEntry FEMALE = {"character/female", "Female"};
// Copies the two entries above, so a changed path there holds here, too.
inline constexpr AssetEntry SUMMONERS[] = {MALE, FEMALE};

inline constexpr AssetEntry BATTLE_INTERFACE[] = {
    {"ui/common", "ItemTooltip"},
    {"ui/common", "BattleHud"},
    {"ui/battle", "PetHpBar"},
};
// The kind has to be given here: left out, it would fall back to a template.
inline constexpr AssetEntry BATTLE_SOUNDS[] = {
    {"sound/bgm/battle", "Battle_capture", AssetKind::Sound},
    {"sound/bgm/battle", "Battle_chellenge", AssetKind::Sound},
    {"sound/ui/sd_battle", "sd_BattleWin", AssetKind::Sound},
    {"sound/ui/sd_battle", "sd_BattleLose", AssetKind::Sound},
};
// The zone and the lobby groups repeat these five; the zone adds CommonAtlasN, the lobby that one
// and two shop atlases. A changed path has to be changed in all three.
inline constexpr AssetEntry BATTLE_ATLASES[] = {
    {"atlas/skillbookatlas", "SkillBookAtlas", AssetKind::Atlas},
    {"atlas/cookmaterialatlas", "CookMaterialAtlas", AssetKind::Atlas},
    {"atlas/materialatlas", "MaterialAtlas", AssetKind::Atlas},
    {"atlas/equipitematlas", "EquipItemAtlas", AssetKind::Atlas},
    {"atlas/gachaitematlas", "GachaItemAtlas", AssetKind::Atlas},
};

inline constexpr AssetEntry ZONE_SUMMONER_INFO = {"ui/zone", "ZSummonerInfo"};
inline constexpr AssetEntry ZONE_ATLASES[] = {
    {"atlas/materialatlas", "MaterialAtlas", AssetKind::Atlas},
    {"atlas/skillbookatlas", "SkillBookAtlas", AssetKind::Atlas},
    {"atlas/cookmaterialatlas", "CookMaterialAtlas", AssetKind::Atlas},
    {"atlas/equipitematlas", "EquipItemAtlas", AssetKind::Atlas},
    {"atlas/commonatlas", "CommonAtlasN", AssetKind::Atlas},
    {"atlas/gachaitematlas", "GachaItemAtlas", AssetKind::Atlas},
};
// The first tutorial takes two more effects from this bundle, in a list of its own, so a new path
// concerns that list as well.
inline constexpr AssetEntry MAP_MARKER = {"effect/effect_common", "fx_MapMarker"};

// The lobby's list: interface, pet faces, tutorial images, atlases, models, the player's own summoner and
// weapon, and last what belongs to the end.
inline constexpr AssetEntry LOBBY_INTERFACE[] = {
    {"popup", "PopupPanel"},
    {"ui/common", "ItemTooltip"},
    {"ui/petbook", "BookPanel"},
};
inline constexpr AssetEntry LOBBY_ATLASES[] = {
    {"atlas/materialatlas", "MaterialAtlas", AssetKind::Atlas},
    {"atlas/skillbookatlas", "SkillBookAtlas", AssetKind::Atlas},
    {"atlas/cookmaterialatlas", "CookMaterialAtlas", AssetKind::Atlas},
    {"atlas/equipitematlas", "EquipItemAtlas", AssetKind::Atlas},
    {"atlas/commonatlas", "CommonAtlasN", AssetKind::Atlas},
    {"atlas/premiumshop", "PremiumShop", AssetKind::Atlas},
    {"atlas/gachaitematlas", "GachaItemAtlas", AssetKind::Atlas},
    {"atlas/honorshopatlas", "HonorShopAtlas", AssetKind::Atlas},
};
// Fixed models, written out as Weapon("30101001") or PetModel(100122) would build them, since
// those functions cannot be used in a constexpr table.
inline constexpr AssetEntry LOBBY_MODELS[] = {
    {"weapon/30101001", "30101001"},
    {"pets/100122", "100122"},
    {"pets/100133", "100133"},
};
// Apart from LOBBY_INTERFACE, so that it can follow the summoner, which is chosen at run time.
inline constexpr AssetEntry LOBBY_END[] = {
    {"ui/common", "TutorialManager"},
};

// Puts a group at the end of a list.
void Add(std::vector<AssetData>& list, std::span<const AssetEntry> group);

// Single assets whose place follows from their name.
AssetData PetModel(int model);
// The icon's name serves as both the end of the bundle's path and the asset.
AssetData Weapon(const std::string& icon);
// "Colosseum" gives the asset "Colosseum" in the bundle "battlemap/colosseum", as AssetData lowers
// only the bundle's name.
AssetData BattleMap(const std::string& name);

}  // namespace AssetGroups
