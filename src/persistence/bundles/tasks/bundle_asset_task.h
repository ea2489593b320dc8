#pragma once
#include "persistence/bundles/bundle_type.h"

// One piece of work on one bundle: load it or unload it. It completes once, also when that takes several attempts.
class BaseBundleAssetTask : public Watched {
public:
    BaseBundleAssetTask(std::string bundleName, LoadType loadType)
        : BundleName(std::move(bundleName)), loadType(loadType) {}

    virtual void Do(); // loads it
    // When all tasks that were started together are complete.
    virtual void DoPostAction() {}
    bool IsBundleLoaded() const;
    bool IsBundleCached() const;
    virtual double GetBundleSize() const; // bytes

    std::string BundleName;
    LoadType loadType;
    bool IsCompleted = false;
    Event<> OnComplete;

protected:
    void OnTaksComplete();

private:
    void OnLoaded(std::string bundleName);
};

// The kinds tell what a set of tasks is for; callers ask whether it holds one of a kind.
class LoadInitialBundleTask : public BaseBundleAssetTask {
    using BaseBundleAssetTask::BaseBundleAssetTask;
};
// Afterwards its pictures are read, so that the HUD has them when it is first drawn.
class LoadUIBundleTask : public LoadInitialBundleTask {
public:
    using LoadInitialBundleTask::LoadInitialBundleTask;
    void DoPostAction() override;
};
// Afterwards the sounds are known by their names.
class LoadAudioBundleTask : public LoadInitialBundleTask {
public:
    using LoadInitialBundleTask::LoadInitialBundleTask;
    void DoPostAction() override;
};
// Afterwards the texts are read anew.
class LoadSettingsBundleTask : public LoadInitialBundleTask {
public:
    using LoadInitialBundleTask::LoadInitialBundleTask;
    void DoPostAction() override;
};
class LoadHOAssetsTask : public BaseBundleAssetTask {
    using BaseBundleAssetTask::BaseBundleAssetTask;
};
class LoadLocationAssetsTask : public BaseBundleAssetTask {
    using BaseBundleAssetTask::BaseBundleAssetTask;
};
class PreloadLocationAssetTask : public BaseBundleAssetTask {
    using BaseBundleAssetTask::BaseBundleAssetTask;
};
class LoadAdditionalBundleTask : public BaseBundleAssetTask {
    using BaseBundleAssetTask::BaseBundleAssetTask;
};
class UnloadLocationAssetTask : public BaseBundleAssetTask {
public:
    using BaseBundleAssetTask::BaseBundleAssetTask;
    void Do() override;
    double GetBundleSize() const override { return 0; }
};

using BundleTasks = OrderedMap<std::string, Shared<BaseBundleAssetTask>>; // by the bundle's plain name
