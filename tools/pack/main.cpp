/*
 * Turns the command line into one call of PackContent, and its result into messages and an exit
 * code: 0 when all is packed or up to date, 1 on faults or an exception, 2 on wrong use.
 */
#include <chrono>
#include <iostream>

#include "tools/pack/pack.h"

// wildhollow-pack OUT [CONTENT]: packs the content sources for the asset server and the application.
int main(int count, char** arguments) {
    // A first argument such as "--help" shows the usage instead of becoming a folder.
    if (count < 2 || count > 3 || *arguments[1] == '-') {
        std::cerr << "usage: wildhollow-pack OUT [CONTENT]\n";
        return 2;
    }
    try {
        const auto start = std::chrono::steady_clock::now();
        const PackResult result = PackContent(count == 3 ? arguments[2] : "content", arguments[1]);
        for (const std::string& fault : result.faults) std::cerr << "content/" << fault << "\n";
        if (!result.faults.empty()) return 1;
        // A run that finds nothing changed stays silent.
        if (result.packed > 0) {
            const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
            std::cout << "Packed " << result.packed << " of " << result.bundles << " bundles in "
                      << took.count() << " s\n";
        }
        return 0;
    } catch (const std::exception& fault) {
        std::cerr << "content/" << fault.what() << "\n";
        return 1;
    }
}
