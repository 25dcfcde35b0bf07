#include <filesystem>
#include <iostream>

#include "sandbox/sandbox.h"

// All servers of the game on this machine, with the content packed beside this program.
int main(int count, char** arguments) {
    const std::filesystem::path folder =
        std::filesystem::absolute(std::filesystem::path(arguments[0])).parent_path();
    SandboxOptions options{.content = (folder / "content/server").string(),
                           .accounts = (folder / "accounts").string(),
                           .port = 8700};
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string_view name = arguments[i];
        if (name == "--port")
            options.port = std::atoi(arguments[i + 1]);
        else if (name == "--accounts")
            options.accounts = arguments[i + 1];
        else if (name == "--content")
            options.content = arguments[i + 1];
    }
    try {
        Sandbox sandbox(options);
        std::cout << "The servers answer at " << sandbox.Address() << std::endl;
        sandbox.Run();
    } catch (const std::exception& fault) {
        std::cerr << "The servers cannot start: " << fault.what() << std::endl;
        return 1;
    }
}
