#pragma once
#include "events/special_events/special_event_item.h"
#include "shop/offers/i_offer_controller.h"

// How else an event shows itself.

// Other windows in the place of the usual ones, while it runs. The first event to claim a window has it.
class ReskinEventPart : public EventPart {
public:
    struct ReskinData {
        static void Describe(ClassInfo<ReskinData>& c) { FIELDS(c, originName, reSkinName); }
        std::string originName, reSkinName; // ids of windows
    };
    static void Describe(ClassInfo<ReskinEventPart>& c);
    std::vector<ReskinData> reSkinWindowsList;
    void OnInit() override;
    void OnGameEvent(const GameEventArgs& args) override;
    void EndEvent() override { ClearReSkinWindows(); }
    void SetReSkinWindows() const;
    void ClearReSkinWindows();

    // An event whose windows are wanted only now and then puts them on and off.
    void Wear(bool value);
    bool IsWorn() const { return isWorn; }

private:
    bool isWorn = true;
};

// A mark on events that dress the levels at the stall.
class LevelGraphicsPart : public EventPart {};

// Shows the event's window as an offer, where one of these triggers asks for one.
class OfferControllerPart : public EventPart, public IOfferController {
public:
    static void Describe(ClassInfo<OfferControllerPart>& c);
    void UpdateEvent() override; // takes its place among the shop's offers
    std::string Name() const override { return EventItem->id; }
    bool CanShow(const std::string& trigger) override;
    using IOfferController::ShowOffer;
    void ShowOffer(const std::string&) override { EventItem->TryShowPopup(); }

private:
    std::vector<std::string> triggers;
    bool added = false;
};

// What analytics hears of an event. Each kind that reports something has its own.
class AnalyticsPart : public EventPart {
public:
    virtual void TrackStart() {}
    virtual void TrackProgress(int value) {}
    virtual void TrackShowUp(bool isAuto) {}
};
