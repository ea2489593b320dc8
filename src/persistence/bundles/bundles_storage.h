#pragma once
#include "persistence/bundles/bundle_list.h"

// A list of bundles apart from the one that the game loads by, such as that of another major version, with its own
// file. Reading one that can't be read changes nothing.
class BundlesStorage {
public:
    BundlesStorage(std::string path, int majorVersion) : Path(std::move(path)), MajorBundleVersion(majorVersion) {}
    virtual ~BundlesStorage() = default;

    // ---- Its file, in the folder `Path`
    std::string GetFilePath() const;
    bool LoadFromFile();
    bool SaveToFile(const std::string& text) const; // as a server sent it, or as Serialize writes it
    bool Deserialize(std::string_view text);        // true when it held a bundle
    std::string Serialize() const;

    // ---- What is listed
    bool IsLoaded() const { return !bundles.empty(); }
    void Clear() { bundles.clear(); }
    virtual bool IsContainsBundle(const std::string& name) const { return bundles.contains(name); }
    const BundleParams& GetBundleParams(const std::string& name) const { return bundles.at(name); }
    bool EqualCRC(const std::string& name, const BundleHash& hash) const {
        return IsContainsBundle(name) && GetBundleParams(name).hash == hash;
    }
    // The first of a name stays.
    void AddBundleParams(const BundleParams& bundle) { bundles.try_emplace(bundle.name, bundle); }
    void RemoveBundleParams(const std::string& name) { bundles.erase(name); }
    void ExistBundleParams(const std::string& name, bool exist); // notes whether it is on the device
    // Not comparable with those of the list that the game loads by, whose major version counts 10,000.
    int GetFullBundleVersion(int version) const { return version + MajorBundleVersion * 100'000; }

    std::vector<AdditionalBundleParams> AdditionalBundles; // only of listed ones
    const std::string Path;
    const int MajorBundleVersion;

protected:
    virtual std::optional<std::string> GetDataFromFile() const; // or none
    OrderedMap<std::string, BundleParams> bundles;
};

// Of the copies that come with the game: one that is listed may still be missing, and so may the list.
class StreamingBundlesStorage : public BundlesStorage {
public:
    using BundlesStorage::BundlesStorage;
    bool IsContainsBundle(const std::string& name) const override {
        return BundlesStorage::IsContainsBundle(name) && GetBundleParams(name).isExist;
    }

protected:
    std::optional<std::string> GetDataFromFile() const override;
};
