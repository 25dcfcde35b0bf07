#include <iostream>

#include "app/game.h"
#include "core/res_mgr.h"
#include "engine/draw/gpu/window.h"

int main(int count, char** arguments) try {
    if (Game::developersStart) return Game::developersStart(count, arguments);
    Game::Prepare(arguments[0]);
    Game::Play(*Game::OpenWindow(), &ResMgr::LoadInit);
} catch (const std::exception& fault) {
    std::cerr << "Wildhollow: " << fault.what() << "\n";
    return 1;
}
