#include <filesystem>
#include <iostream>
#include <utility>
#include <vector>

#include "sandbox/sandbox.h"

constexpr char HELP[] =
    R"(All servers of the game on this machine. ./play starts them with it; alone they take these options:

--port N            8700 unless given; 0: any free one
--accounts DIR      where the accounts are kept: beside this program unless given
--content DIR       packed content: that beside this program unless given
--strangers N       scripted players on every field: 3 unless given
--player FILE       a ready-made player to begin with, see sandbox/players; also several
--full-player FILE  the same with full bags
--guest FILE        one who is made only when he comes; also several
)";

int main(int count, char** arguments) {
    if (count > 1 && std::string_view(arguments[1]) == "--help") {
        std::cout << HELP;
        return 0;
    }
    const std::filesystem::path folder =
        std::filesystem::absolute(std::filesystem::path(arguments[0])).parent_path();
    SandboxOptions options{.content = (folder / "content/server").string(),
                           .accounts = (folder / "accounts").string(),
                           .port = 8700};
    std::vector<std::pair<std::string, bool>> players;  // and whether their bags are full
    std::vector<std::string> guests;
    int strangers = 3;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string_view name = arguments[i];
        if (name == "--player" || name == "--full-player")
            players.emplace_back(arguments[i + 1], name == "--full-player");
        if (name == "--guest") guests.emplace_back(arguments[i + 1]);
        if (name == "--port")
            options.port = std::atoi(arguments[i + 1]);
        else if (name == "--strangers")
            strangers = std::atoi(arguments[i + 1]);
        else if (name == "--accounts")
            options.accounts = arguments[i + 1];
        else if (name == "--content")
            options.content = arguments[i + 1];
    }
    try {
        Sandbox sandbox(options);
        sandbox.Rooms().Invite(strangers);
        for (const auto& [file, isFull] : players) sandbox.Game().Settle(file, isFull);
        for (const std::string& file : guests) sandbox.Game().Invite(file);
        std::cout << "The servers answer at " << sandbox.Address() << std::endl;
        sandbox.Run();
    } catch (const std::exception& fault) {
        std::cerr << "The servers cannot start: " << fault.what() << std::endl;
        return 1;
    }
}
