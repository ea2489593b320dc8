/*
 * Checks the small helpers that tell listeners of changes: observables report to their event, and
 * SafeInvoke calls an action only if there is one.
 */
#include "data/events/observable.h"
#include "data/events/safe_invoke.h"

#include <gtest/gtest.h>

TEST(ObservableTest, EveryAssignmentIsTold) {
    QZ::Observable<int> value;
    std::vector<int> told;
    value.SetValue(1);
    value.OnChangedEvent.Add([&](int now) {
        EXPECT_EQ(now, value.Value());
        told.push_back(now);
    });
    value.SetValue(2);
    // Setting the same value again is told too. The first value was set before anyone listened, so
    // two calls are expected.
    value.SetValue(2);
    EXPECT_EQ(told, (std::vector{2, 2}));

    QZ::ObservableCollection<int> list;
    size_t changes = 0;
    list.OnChangedEvent.Add([&](const std::vector<int>& now) { ++changes; });
    list.SetCollection({1, 2});
    list.Add(3);
    // There is no 9 in the list, yet the removal counts as the third change.
    list.Remove(9);
    EXPECT_EQ(changes, 3u);
    EXPECT_EQ(list.Find([](int i) { return i > 1; }), 2);
}

TEST(SafeInvokeTest, TellsOfAnEmptyCallbackOnlyWhenAsked) {
    std::string log;
    const int listener = Log::AddListener([&](const engine::LogLine& line) { log += line.text; });
    int sum = 0;
    const Action<int, int> add = [&](int a, int b) { sum += a + b; };
    SafeInvoke(add, 1, 2);
    SafeInvokeLogged("add", add, 3, 4);
    SafeInvoke(Action<int>(), 5);
    EXPECT_EQ(sum, 10);
    EXPECT_EQ(log, "");
    // The name is empty, hence the two spaces in the message.
    SafeInvokeLogged("", Action<>());
    EXPECT_EQ(log, "Action  is null!");
    Log::RemoveListener(listener);
}
