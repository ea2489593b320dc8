#include "server/people/mail.h"

#include "server/content.h"
#include "server/languages.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <curl/curl.h>
#include <memory>
#include <stdexcept>

namespace server {
namespace {

constexpr int Tries = 3;
constexpr size_t MostWaiting = 1000;
constexpr auto LastPatience = std::chrono::seconds(2); // with a server that is silent when the valley ends

std::string Part(CURLU* url, CURLUPart part, unsigned flags = 0) {
    char* text = nullptr;
    if (curl_url_get(url, part, &text, flags) != CURLUE_OK) return {};
    const std::string copy = text;
    curl_free(text);
    return copy;
}

// As letters have it; many a mailbox takes one without it for junk.
std::string Now() {
    char text[40];
    const std::time_t now = std::time(nullptr);
    std::tm utc{};
    std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S +0000", gmtime_r(&now, &utc));
    return text;
}

} // namespace

Mail::Mail(std::string s, std::function<void(const std::string&)> l) : server(std::move(s)), log(std::move(l)) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    const bool isRight = curl_url_set(url.get(), CURLUPART_URL, server.c_str(), 0) == CURLUE_OK &&
                         Part(url.get(), CURLUPART_SCHEME).starts_with("smtp");
    if (!isRight)
        throw std::runtime_error("letters go to smtp://NAME:PASSWORD@SERVER:PORT, and in NAME and PASSWORD an @ is "
                                 "%40, a / is %2F, a # is %23 and a % is %25");
    sender = Part(url.get(), CURLUPART_USER, CURLU_URLDECODE);
    if (sender.find('@') == sender.npos) {
        const std::string home = Part(url.get(), CURLUPART_PATH).substr(1); // as the server hears it, too
        sender = "valley@" + (home.empty() ? Part(url.get(), CURLUPART_HOST) : home);
    }
    worker = std::thread([this] { Work(); });
}

Mail::~Mail() {
    {
        std::lock_guard lock(mutex);
        ends = true;
        latest = Clock::now() + LastPatience;
    }
    wake.notify_all();
    worker.join();
}

void Mail::Send(const std::string& address, const std::string& digits, const std::string& language,
                const std::string& host, int64_t before) {
    std::lock_guard lock(mutex);
    letters.push_back({address, digits, language, host, before});
    if (letters.size() > MostWaiting) {
        const auto last = std::ranges::max_element(letters, {}, &Letter::before);
        log("Too many letters wait: none goes to " + last->address);
        letters.erase(last);
    }
    wake.notify_all();
}

void Mail::Work() {
    std::unique_lock lock(mutex);
    while (!ends) {
        const Clock::time_point now = Clock::now();
        const auto next = std::ranges::min_element(
            letters, {}, [now](const Letter& letter) { return std::pair(std::max(letter.due, now), letter.before); });
        if (next == letters.end()) {
            wake.wait(lock);
            continue;
        }
        if (next->due > now) {
            const Clock::time_point due = next->due;
            wake.wait_until(lock, due);
            continue;
        }
        Letter letter = std::move(*next);
        letters.erase(next);
        lock.unlock();
        const std::string problem = Deliver(letter);
        if (!problem.empty()) log("The letter to " + letter.address + " didn't go: " + problem);
        lock.lock();
        if (problem.empty() || ++letter.tries == Tries) continue;
        letter.due = Clock::now() + std::chrono::seconds(10); // others needn't wait for that
        letters.push_back(std::move(letter));
    }
}

std::string Mail::Deliver(const Letter& letter) {
    std::string text =
        "From: Brookhollow <" + sender + ">\r\nTo: <" + letter.address + ">\r\nSubject: =?utf-8?B?" +
        ToBase64(Said(letter.language, "digits", "Subject", letter.digits)) + "?=\r\nDate: " + Now() +
        "\r\nAuto-Submitted: auto-generated\r\n"
        "MIME-Version: 1.0\r\nContent-Type: text/plain; charset=utf-8\r\nContent-Transfer-Encoding: 8bit\r\n\r\n";
    for (const std::string& line : Split(Said(letter.language, "digits", "Text", letter.digits), '\n'))
        text += line + "\r\n";
    if (!letter.host.empty()) text += Said(letter.language, "digits", "Where", letter.host) + "\r\n";
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> mail(curl_easy_init(), &curl_easy_cleanup);
    CURL* const curl = mail.get();
    const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> to(
        curl_slist_append(nullptr, ("<" + letter.address + ">").c_str()), &curl_slist_free_all);
    std::string_view rest = text;
    char problem[CURL_ERROR_SIZE] = "";
    curl_easy_setopt(curl, CURLOPT_URL, server.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "smtp,smtps");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, 30L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L); // nor waits the end for a silent name server
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &latest);
    curl_easy_setopt(
        curl, CURLOPT_XFERINFOFUNCTION, +[](void* latest, curl_off_t, curl_off_t, curl_off_t, curl_off_t) -> int {
            return Clock::now() > static_cast<const std::atomic<Clock::time_point>*>(latest)->load();
        });
    // A password goes over no line that others can read.
    const bool hasPassword = server.find('@') != server.npos;
    curl_easy_setopt(curl, CURLOPT_USE_SSL, long(hasPassword ? CURLUSESSL_ALL : CURLUSESSL_TRY));
    curl_easy_setopt(curl, CURLOPT_MAIL_FROM, ("<" + sender + ">").c_str());
    curl_easy_setopt(curl, CURLOPT_MAIL_RCPT, to.get());
    curl_easy_setopt(curl, CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, problem);
    curl_easy_setopt(curl, CURLOPT_READDATA, &rest);
    curl_easy_setopt(
        curl, CURLOPT_READFUNCTION, +[](char* into, size_t size, size_t count, void* from) {
            auto& rest = *static_cast<std::string_view*>(from);
            const size_t bytes = rest.copy(into, size * count);
            rest.remove_prefix(bytes);
            return bytes;
        });
    const CURLcode result = curl_easy_perform(curl);
    return result == CURLE_OK ? "" : *problem ? problem : curl_easy_strerror(result);
}

} // namespace server
