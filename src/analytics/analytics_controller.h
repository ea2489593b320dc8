#pragma once
#include "analytics/analytics_handlers.h"
#include "analytics/analytics_utils.h"
#include "core/singletons/mono_singleton.h"

// Hands what happens to every outlet that cares for it, in the order in which they came. No game code talks to an
// analytics service in another way. An outlet that fails is logged and costs nobody else anything.
//     DTOQuest record = AnalyticsUtils::Common<DTOQuest>();
//     record.questId = saveId;
//     AnalyticsController::Call(&IQuestAnalyticsHandler::QuestGet, record);
class AnalyticsController : public MonoSingleton<AnalyticsController> {
public:
    // The outlets belong to their scene.
    void AddHandler(Ref<IAnalyticsHandler> handler);
    void RemoveHandler(const Ref<IAnalyticsHandler>& handler);
    bool DisableStatus = false; // nobody hears anything meanwhile

    // `Handler` is an interface or the class of one outlet.
    template <class Handler, class F> static void Call(F&& action) {
        ForEach([&action](IAnalyticsHandler& outlet) {
            if (Handler* handler = dynamic_cast<Handler*>(&outlet)) action(*handler);
        });
    }
    template <class Handler, class Record>
    static void Call(void (Handler::*operation)(const Record&), const std::type_identity_t<Record>& record) {
        Call<Handler>([&](Handler& handler) { (handler.*operation)(record); });
    }

    void Init() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    static void ForEach(const std::function<void(IAnalyticsHandler&)>& visit);
    std::vector<Ref<IAnalyticsHandler>> handlers;
};
