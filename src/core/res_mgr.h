#pragma once

#include <functional>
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
    using Planner = std::function<Plan()>;
    static void SetPlanner(Destination destination, Planner planner);

    static void LoadTitle() { Load(Title); }
    static void LoadLobby() { Load(Lobby); }
    static void LoadBattle() { Load(Battle); }
    static void LoadColosseum() { Load(Colosseum); }
    static void LoadZone() { Load(Zone); }
    // What the lobby needs; the loading scene adds it when it goes on to the lobby.
    static std::vector<AssetData> GetLobbyData();

    // The start-up scene is part of the application, not of a bundle.
    static void SetStartScene(std::shared_ptr<const Template> scene);
    // The restart: reopens the start-up scene, which resets the whole client. It takes effect at the next
    // frame; scene changes asked for until then are ignored, and several restarts in a row are one.
    static void LoadInit();
    static bool IsRestarting();
    // The start-up scene has taken over.
    static void RestartBegun();

private:
    static void Load(Destination destination);
};
