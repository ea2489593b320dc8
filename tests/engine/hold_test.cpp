/*
 * Checks that a Hold gives its place back once, whether released, replaced, moved or outliving its
 * Holds, and that onChanged tells of the first taken and the last given back.
 */
#include "engine/base/hold.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Holds, AreGivenBackOnceHoweverTheyEnd) {
    Holds busy;
    std::string told;
    busy.onChanged.Add([&](bool held) { told += held ? "held " : "free "; });
    {
        Hold first = busy.Take();
        Hold second = busy.Take();
        const Hold moved = std::move(second);
        first = busy.Take();
        EXPECT_EQ(busy.Count(), 2);
        first.Release();
        first.Release();
        EXPECT_EQ(busy.Count(), 1);
    }
    Hold only = busy.Take();
    // The new one is taken before the old one goes, so the count never touches zero and no "free"
    // is told.
    only = busy.Take();
    EXPECT_EQ(told, "held free held ");
}

TEST(Holds, OfAnEarlierSessionOrOwnerNoLongerCount) {
    auto busy = std::make_unique<Holds>();
    Hold old = busy->Take();
    busy->Reset();
    Hold now = busy->Take();
    EXPECT_FALSE(old);
    old.Release();
    EXPECT_EQ(busy->Count(), 1);
    busy.reset();
    EXPECT_FALSE(now);
}
