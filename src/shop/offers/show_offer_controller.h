#pragma once
#include "core/startup/schedule.h"
#include "shop/offers/i_offer_controller.h"
#include "shop/offers/show_triggers.h"

// Who may answer a trigger, in the order in which they take turns.
class ShowOfferConfiguration : public engine::Asset {
public:
    static void Describe(ClassInfo<ShowOfferConfiguration>& c);
    std::string _name;                     // of the trigger
    std::vector<std::string> _controllers; // by their names
};

class ShowOfferSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ShowOfferSettings>& c);
    const ShowOfferConfiguration* GetConfiguration(std::string_view trigger) const; // or null
    Shared<ShowTriggerContainerSO> _triggers;
    std::vector<Shared<ShowOfferConfiguration>> _configurations;
};

// Decides which of the offers shows next.
class IShowOfferController : public ScheduleElement {
public:
    virtual void AddController(Ref<IOfferController> controller) = 0;
    virtual void RemoveController(const Ref<IOfferController>& controller) = 0;
    virtual Ref<IOfferController> GetController(std::string_view id) const = 0;
    // At most one shows itself; then the other triggers aren't looked at.
    virtual bool ProcessTriggers(const std::vector<std::string>& triggers) = 0;
    virtual void Update() = 0;
};

// Lets the offers that may answer a trigger take turns, over all sessions.
class ShowOfferController : public IShowOfferController {
public:
    ShowOfferController();
    ~ShowOfferController() override;
    std::string_view Id() const override { return "ShowOfferController"; }
    void Start() override;

    void AddController(Ref<IOfferController> controller) override;
    void RemoveController(const Ref<IOfferController>& controller) override { std::erase(controllers, controller); }
    Ref<IOfferController> GetController(std::string_view id) const override;
    bool ProcessTriggers(const std::vector<std::string>& triggers) override;
    void Update() override;

private:
    bool TryShowOffer(const std::string& trigger, const std::vector<std::string>& ids);
    std::vector<Ref<IOfferController>> controllers;
    Ref<ShowOfferSettings> settings;
    Triggers triggers;
};
