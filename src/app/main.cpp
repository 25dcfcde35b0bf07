#include <cstdio>

int main() {
    std::puts("Wildhollow");
}
