#pragma once
#include "prelude.h"

#include <typeindex>
#include <unordered_map>

// The base of managers that an owner starts and ends. None of them sets `IsInit` by itself.
class BaseManager : public Watched {
public:
    bool IsInit = false;
    virtual void Init() {}
    virtual void DeInit() {}
    virtual void RegisterAppPause(bool pauseStatus) {}
    virtual void RegisterAppFocus(bool hasFocus) {}
    virtual void RegisterAppQuit() {}
};

class CommandBus;

class AbstractCommand {
public:
    explicit AbstractCommand(const Params& injections);
    virtual ~AbstractCommand() = default;
    virtual void Execute(const Any& args) = 0;

protected:
    const Params Injections;
    Ref<::CommandBus> CommandBus; // the one among them, or none
};

// Runs commands by their classes. Each is made once, with what the bus was given to hand on, and the bus itself.
class CommandBus : public Watched {
public:
    explicit CommandBus(Params given) : injections(std::move(given)) { injections.push_back(Ref(this)); }
    template <class T> void Execute(const Any& args) {
        Shared<AbstractCommand>& command = cachedCommands[typeid(T)];
        if (!command) command = MakeShared<T>(injections);
        const Shared<AbstractCommand> running = command; // it may clear the cache
        running->Execute(args);
    }
    void ClearCache() { cachedCommands.clear(); }

private:
    Params injections;
    std::unordered_map<std::type_index, Shared<AbstractCommand>> cachedCommands;
};

inline AbstractCommand::AbstractCommand(const Params& injections) : Injections(injections) {
    for (const Any& each : injections)
        if (auto* const bus = each.Object<::CommandBus>(); bus && !CommandBus) CommandBus = bus;
}
