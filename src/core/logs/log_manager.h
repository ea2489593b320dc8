#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/assets/asset.h"

#include <cstdio>
#include <thread>

namespace LogSystem {

class LogSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<LogSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, enable, sessionsCount, supportLogTypes);
    }
    bool enable = true;
    int sessionsCount = 1;   // how many earlier sessions are kept, 1 to 5
    int supportLogTypes = 0; // a bit for each kind: 1 errors, 4 warnings, 8 information
};

// Keeps the log of this session and the last few in files that only the player's account can read, without tokens or
// passwords, and sends them to the makers when the player asks for help.
class LogManager : public MonoSingleton<LogManager> {
public:
    ~LogManager() override;

    // Tells the server's answers, one for each file that got there. Nothing is recorded meanwhile.
    void UploadToServer(Action<std::vector<std::string>> callback = {});
    void OpenStream();
    void CloseStream();

    void Init() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine Upload(Action<std::vector<std::string>> callback);
    void Record(const engine::LogLine& line);

    std::FILE* stream = nullptr;
    int listener = 0, wantedKinds = 0;
    double start = 0;
    std::thread::id mainThread;
};

} // namespace LogSystem
