/*
 * Checks which addresses OpenLink passes on and which it turns away. The opener set here only
 * notes the address and reports success, so no browser is started.
 */
#include "engine/files/device.h"

#include <gmock/gmock.h>

TEST(Links, OnlyWebAndMailAddressesAreOpened) {
    std::vector<std::string> opened;
    SetLinkOpener([&](const std::string& address) {
        opened.push_back(address);
        return true;
    });
    const std::vector<std::string> good = {"https://example.com/a?b=%20c&d=1", "HTTP://example.com",
                                           "mailto:help@example.com?subject=%EB%AC%B8&body=a"};
    for (const std::string& address : good) EXPECT_TRUE(OpenLink(address)) << address;
    for (const char* address : {"", "https://", "file:///etc/passwd", "/bin/ls", "javascript:alert(1)",
                                "-https://example.com", "https://example.com/ --new-window",
                                "https://example.com/`ls`", "https://example.com/\n", "httpsx"})
        EXPECT_FALSE(OpenLink(address)) << address;
    // Equal lists show that no refused address reached the opener and that the good ones arrived
    // unchanged and in order.
    EXPECT_EQ(opened, good);
}
