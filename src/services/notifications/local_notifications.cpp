#include "services/notifications/local_notifications.h"

#include <atomic>
#include <ctime>
#include <dlfcn.h>
#include <mutex>
#include <thread>

namespace {

// libnotify, which the game also starts without. A desktop may take long to answer, so only threads beside the game ask
// it; they end with the process.
class Desktop {
public:
    std::atomic<bool> isThere = false;

    static Desktop& Get() {
        static Desktop* desktop = new Desktop; // outlives those threads
        return *desktop;
    }

    void Show(std::string title, std::string body) {
        std::thread([this, title = std::move(title), body = std::move(body)] {
            const std::scoped_lock lock(one);
            if (!release) return; // there is no library
            if (void* notification = create(title.c_str(), body.c_str(), "applications-games")) {
                show(notification, nullptr);
                release(notification);
            }
        }).detach();
    }

private:
    Desktop() {
        std::thread([this] {
            const std::scoped_lock lock(one);
            isThere = Find();
        }).detach();
    }

    bool Find() {
        void* const library = dlopen("libnotify.so.4", RTLD_LAZY);
        if (!library) return false;
        const auto find = [library](auto& function, const char* name) {
            function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(dlsym(library, name));
            return function != nullptr;
        };
        int (*start)(const char* game) = nullptr;
        int (*ask)(char** name, char** maker, char** version, char** protocol) = nullptr;
        return find(start, "notify_init") && find(ask, "notify_get_server_info") &&
               find(create, "notify_notification_new") && find(show, "notify_notification_show") &&
               find(release, "g_object_unref") && start("Brookhollow") && ask(nullptr, nullptr, nullptr, nullptr);
    }

    std::mutex one;
    void* (*create)(const char* title, const char* body, const char* icon) = nullptr;
    int (*show)(void* notification, void** error) = nullptr;
    void (*release)(void* notification) = nullptr;
};

} // namespace

void LocalNotifications::Schedule(Notification notification) {
    notification.due = Clock::CalendarNow() + double(notification.delayMilliseconds) / 1000;
    waiting.push_back(std::move(notification));
}

bool LocalNotifications::IsNight(int64_t time) {
    constexpr int Evening = 21, Morning = 9;
    tm wall{};
    localtime_r(&time, &wall);
    return wall.tm_hour >= Evening || wall.tm_hour < Morning;
}

std::optional<LocalNotifications::Notification> LocalNotifications::TakeDue() {
    constexpr int64_t HalfAnHour = 30 * 60 * 1000; // by then nearly full energy is full, which nobody waited for
    const double now = Clock::CalendarNow();
    std::erase_if(waiting, [now](const Notification& one) { return one.until > 0 && double(one.until) <= now; });
    const auto due = std::ranges::find_if(
        waiting, [now](const Notification& one) { return one.due <= now && one.delayMilliseconds >= HalfAnHour; });
    if (due == waiting.end() || IsNight(int64_t(now))) return {};
    const Notification found = *due;
    std::erase_if(waiting, [&](const Notification& one) { return one.kind == found.kind; });
    return found;
}

void LocalNotifications::ShowDue() {
    if (const auto next = TakeDue(); next && !Clock::IsByHand()) Desktop::Get().Show(next->title, next->body);
}

// Journeys see the game as most players have it.
bool LocalNotifications::AreShown() { return Clock::IsByHand() || Desktop::Get().isThere; }
