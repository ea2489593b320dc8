#pragma once
#include "prelude.h"

// Something that wants to show itself when a location has opened: a window, a tutorial, an offer.
class ISchedule {
public:
    virtual ~ISchedule() = default;
    virtual std::string_view Id() const = 0; // under which the presets list it
    virtual bool IsReady() const = 0;
    virtual void Schedule() = 0; // hands itself to the game's scheduler
    virtual void Start() = 0;
};

// One made of functions. Without a test it is always ready.
class CustomSchedule : public Watched, public ISchedule, public std::enable_shared_from_this<CustomSchedule> {
public:
    CustomSchedule(std::string id, Action<> startAction, std::function<bool()> isReadyFunc = {})
        : id(std::move(id)), startAction(std::move(startAction)), isReadyFunc(std::move(isReadyFunc)) {}
    std::string_view Id() const override { return id; }
    bool IsReady() const override { return !isReadyFunc || isReadyFunc(); }
    void Schedule() override;
    void Start() override { startAction(); }

private:
    std::string id;
    Action<> startAction;
    std::function<bool()> isReadyFunc;
};

// The base for controllers of features; they say when they are ready.
class ScheduleElement : public Watched, public ISchedule {
public:
    bool IsReady() const override { return isReady; }
    void SetReady(bool value) { isReady = value; }
    void Schedule() override;

private:
    bool isReady = false;
};
