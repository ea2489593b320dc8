#pragma once
#include "services/native_core/native_interactor.h"

#include <map>

// A native core for this machine that really keeps sessions and events, a small file each, until somebody has taken
// them. The game runs on it; tests run on EditorNativeInteractor unless they want events.
class LocalNativeInteractor : public EditorNativeInteractor {
public:
    explicit LocalNativeInteractor(std::string folder) : folder(std::move(folder)) {}
    static inline bool keepsEvents = true; // else what comes is forgotten at once

    void InitSDK(int16_t appId, bool isAutoSessionManagementEnable, const std::string& pluginVersion,
                 const std::string& clientVersion, const std::string& gpu) override;
    void StartSession() override;
    void FinishSession(bool isInterSessionTimerDisabled) override;
    void SetInterSessionTime(int seconds) override { interSessionTime = seconds; }
    std::string GetSessionId() override { return session.id; }

    void SaveEvent(const std::string& eventName, const std::string& eventData, bool sendWithPreviousToken) override;
    void DeleteEvent(int order) override;
    Page GetNextEvents() override;

private:
    struct Session {
        std::string id, token;           // the token under which it began
        int64_t start = 0, pausedAt = 0; // Unix seconds; 0: it runs
        static void Describe(ClassInfo<Session>& c) { FIELDS(c, id, token, start, pausedAt); }
    };
    void EndSession(int64_t at);
    void Store(const std::string& name, const std::string& data, const std::string& token);
    std::string PathOf(int order) const;
    void Write(std::string path, std::string content); // beside the game
    void Remove(std::string path);

    const std::string folder;
    int interSessionTime = 30;
    Session session;
    std::map<int, std::string> events; // by their numbers, which are never used again
    int lastOrder = 0;
};
