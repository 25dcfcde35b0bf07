/*
 * Starts and stops a WebServer a hundred times while four threads keep connecting to its port, and
 * fails if that does not end within a minute.
 */
#include "sandbox/web/server.h"

#include <gtest/gtest.h>

#include <boost/asio.hpp>
#include <future>
#include <thread>

// Visitors who are let in at the very moment of the end must not keep the server.
TEST(WebServer, StopsWhileClientsKnock) {
    using Tcp = boost::asio::ip::tcp;
    constexpr auto LIMIT = std::chrono::seconds(60);
    // They outlive a test that gives up.
    const auto server = std::make_shared<WebServer>([](const WebRequest&) { return WebAnswer(); });
    const auto isOver = std::make_shared<std::atomic<bool>>(false);
    std::vector<std::jthread> clients;
    for (int i = 0; i < 4; ++i)
        clients.emplace_back([isOver, port = static_cast<unsigned short>(server->Port())] {
            boost::asio::io_context io;
            boost::system::error_code refused;
            while (!*isOver)
                Tcp::socket(io).connect({boost::asio::ip::address_v4::loopback(), port}, refused);
        });
    std::packaged_task<void()> restarts([server] {
        for (int i = 0; i < 100; ++i) {
            server->Start();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            server->Stop();
        }
    });
    const std::future<void> end = restarts.get_future();
    // Detached, and watched through the future of a packaged_task, whose destructor does not wait
    // as that of std::async would: if Stop hangs, the check below fails after LIMIT instead of
    // hanging too.
    std::thread(std::move(restarts)).detach();
    EXPECT_EQ(end.wait_for(LIMIT), std::future_status::ready) << "the server does not stop";
    *isOver = true;
}
