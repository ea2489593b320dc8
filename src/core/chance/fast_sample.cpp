/*
 * Builds an alias table once, so that a pick needs one random number and one comparison. The
 * constructor levels the columns to the mean height, and Next chooses a column and then one of its
 * two owners.
 */
#include "core/chance/fast_sample.h"

#include "core/chance/rand_funcs.h"
#include "engine/text/format.h"
#include "prelude.h"

FastSample::FastSample(std::span<const float> weights)
    : own(weights.begin(), weights.end()), alias(weights.size()),
      mean(weights.empty() ? 0 : RandFuncs::Sum(weights) / float(weights.size())) {
    std::vector<int> order(weights.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = alias[i] = int(i);
    const auto tall = std::stable_partition(order.begin(), order.end(), [&](int i) { return own[size_t(i)] < mean; });
    Log::Info(engine::Format("Distro: {0}", RandFuncs::Dump(weights)));
    Log::Info(engine::Format("Mean: {0}", mean));
    Log::Info(engine::Format("Sep: {0}", RandFuncs::Dump(order)));
    Log::Info(engine::Format("Tall marker: {0}", int(tall - order.begin())));

    // Each small column is filled up by the tall one at hand, which may become small by that and is then filled itself.
    auto giver = tall;
    // Weights 1 and 3 have the mean 2: column 0 keeps 1 and gets 1 from index 1, which is left
    // with 2. A giver that falls below the mean is passed by, and so joins the small ones still to
    // be visited.
    for (auto small = order.begin(); small != giver && giver != order.end(); ++small) {
        alias[size_t(*small)] = *giver;
        own[size_t(*giver)] -= mean - own[size_t(*small)];
        if (own[size_t(*giver)] < mean) ++giver;
    }
}

int FastSample::Next() const {
    const int count = int(own.size());
    if (count == 0) return -1;
    const float r = RandFuncs::Rnd() * float(count);
    // Rnd() can be exactly 1, which would point past the last column.
    const int i = std::min(int(r), count - 1);
    return mean * (r - float(i)) < own[size_t(i)] ? i : alias[size_t(i)];
}
