/*
 * Runs work on one thread per lane and brings each job back, so that its done is called by whoever
 * calls Deliver. A job goes from Run into waiting, is worked on by the lane's thread, and lies in
 * finished until Deliver takes it. Jobs of one lane keep their order; between lanes there is none.
 */
#include "engine/base/background.h"

#include "engine/base/clock.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <sys/resource.h>
#include <thread>

namespace engine {
namespace {

class Worker {
public:
    struct Job {
        std::function<void()> work;
        Action<> done;
    };

    // A thread starts with its first job.
    static std::unique_ptr<Worker>& Of(Background::Lane lane) {
        static std::unique_ptr<Worker> workers[2];
        return workers[int(lane)];
    }

    void Add(std::unique_ptr<Job> job) {
        std::lock_guard lock(mutex);
        ++unfinished;
        waiting.push_back(std::move(job));
        changed.notify_all();
    }

    std::vector<std::unique_ptr<Job>> TakeFinished(bool all) {
        std::unique_lock lock(mutex);
        // Waits for the job in progress too, which is no longer in waiting.
        if (all) changed.wait(lock, [this] { return unfinished == 0; });
        return std::exchange(finished, {});
    }

    explicit Worker(Background::Lane lane)
        : thread([this, lane] {
              // A picture may come a little later, a frame may not. On Linux this is the thread's own.
              if (lane == Background::Lane::Pictures) setpriority(PRIO_PROCESS, 0, 10);
              Run();
          }) {}
    // The job in progress is completed, but those still waiting are dropped: neither their work
    // nor their done is called.
    ~Worker() {
        {
            std::lock_guard lock(mutex);
            stop = true;
            changed.notify_all();
        }
        thread.join();
    }

private:
    void Run() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [this] { return stop || !waiting.empty(); });
            if (stop) return;
            // The job goes back whole: what it holds may only be let go on the main thread.
            std::unique_ptr<Job> job = std::move(waiting.front());
            waiting.pop_front();
            // Work runs unlocked, so that Add and TakeFinished needn't wait for it.
            lock.unlock();
            try {
                job->work();
            } catch (...) {
                // A job whose work threw still counts as finished, and its done is called.
                LogCaught("background work");
            }
            lock.lock();
            finished.push_back(std::move(job));
            --unfinished;
            changed.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::unique_ptr<Job>> waiting;
    std::vector<std::unique_ptr<Job>> finished;
    size_t unfinished = 0;
    bool stop = false;
    // Must stay the last member: the thread uses the others as soon as it starts.
    std::thread thread;
};

} // namespace

// The worker is looked up and made without a lock, so calls mustn't overlap.
void Background::Run(std::function<void()> work, Action<> done, Lane lane) {
    std::unique_ptr<Worker>& worker = Worker::Of(lane);
    if (!worker) worker = std::make_unique<Worker>(lane);
    worker->Add(std::make_unique<Worker::Job>(Worker::Job{std::move(work), std::move(done)}));
}

// The finished jobs are taken out first, so a done may call Run. A new job in the Files lane then
// waits for the next Deliver, while one for Pictures may still come in this one.
void Background::Deliver() {
    for (const Lane lane : {Lane::Files, Lane::Pictures})
        if (Worker* const worker = Worker::Of(lane).get())
            for (const auto& job : worker->TakeFinished(Clock::IsByHand() && !takesItsTime))
                Guard(nullptr, [&] { job->done(); });
}

} // namespace engine
