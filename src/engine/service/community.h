#pragma once

#include <string>

// The players' community site, with a Korean and a global board.
class Community {
public:
    struct Korean {
        int cafeId = 0;
        std::string clientId;
        std::string clientSecret;
    };
    struct Global {
        std::string consumerKey;
        std::string secret;
        int communityNumber = 0;
        int loungeNumber = 0;
    };

    virtual ~Community() = default;
    virtual void SetUp(const Korean& site) = 0;
    virtual void SetUp(const Global& site) = 0;
    // "ko" or "en": which board is in use.
    virtual void SetChannel(const std::string& code) = 0;
    virtual const std::string& Channel() const = 0;
    // The floating button at the left edge; `height` is its place from the top, as a share of the screen.
    virtual void StartWidget(float height, bool withRecording) = 0;
    virtual void OpenHome() = 0;
    virtual void OpenArticle(int number) = 0;
};
