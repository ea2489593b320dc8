#pragma once
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

namespace server {

// Sends letters with digits by SMTP, one after the other, while the valley goes on:
//     Mail mail("smtp://me%40home.example:password@smtp.home.example:587", log);
//     options.mail = [&](const auto&... letter) { mail.Send(letter...); };
// `smtps://` speaks TLS from the beginning on; else it is used where the other side can, and always before a password.
class Mail {
public:
    Mail(std::string server, std::function<void(const std::string&)> log);
    ~Mail(); // what hasn't gone by then doesn't
    Mail(const Mail&) = delete;

    void Send(const std::string& address, const std::string& digits, const std::string& language,
              const std::string& host, int64_t before);

private:
    using Clock = std::chrono::steady_clock;
    struct Letter {
        std::string address, digits, language, host;
        int64_t before; // whoever has asked for many waits longest
        int tries = 0;
        Clock::time_point due = {}; // not before that
    };
    void Work();
    std::string Deliver(const Letter& letter); // what went wrong

    std::string server, sender;
    const std::function<void(const std::string&)> log;
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<Letter> letters;
    bool ends = false;
    std::atomic<Clock::time_point> latest = Clock::time_point::max(); // until then the last letter may go
    std::thread worker;
};

} // namespace server
