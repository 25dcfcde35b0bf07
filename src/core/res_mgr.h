#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/assets/asset_data.h"

class Template;

// Changes scenes. For each destination it writes down what that scene will need, names the scene and
// opens the loading scene, which loads the list and goes on. Which assets a destination needs is told by
// the screens that know it.
class ResMgr {
public:
    enum Destination { Title, Lobby, Battle, Colosseum, Zone, DESTINATIONS };

    struct Plan {
        AssetData scene;
        std::vector<AssetData> assets;   // may repeat what is cached; that is skipped
        std::vector<AssetData> effects;  // added behind the list
    };
    // Entered once, while the program starts:
    //     static const ResMgr::Planner lobby(ResMgr::Lobby, [] { return ResMgr::Plan{...}; });
    struct Planner {
        Planner(Destination destination, Plan (*plan)());
    };

    static void LoadTitle() { Load(Title); }
    static void LoadLobby() { Load(Lobby); }
    static void LoadBattle() { Load(Battle); }
    static void LoadColosseum() { Load(Colosseum); }
    static void LoadZone() { Load(Zone); }
    // For a scene that is no destination of its own.
    static void Load(const Plan& plan);
    // What the lobby needs; the loading scene adds it when it goes on to the lobby.
    static std::vector<AssetData> GetLobbyData();

    // Opens the start-up scene, which is part of the application, not of a bundle: the beginning, and every
    // restart, since that scene resets the whole client. It takes effect at the next frame. Until the reset
    // scene changes are ignored, and several restarts are one.
    static void LoadInit();
    static bool IsRestarting();
    // The player waits for a scene or for a server: the main loop then does not wait for frames.
    static bool IsHurried();
    // The client has been reset.
    static void RestartDone();
    // Reads the start-up scene.
    static inline std::shared_ptr<const Template> (*startScene)() = nullptr;

private:
    static void Load(Destination destination);
};
