#pragma once
#include "prelude.h"

// Reads the lists of bundles into the tables of AssetBundlesLoader: the list of the server, whose last answer is kept
// in a file, and the list of what is shipped with the game. A list that can't be read changes neither the file nor the
// tables. StorageController offers these operations.
class BundleListStorage {
public:
    // Each major version of the content has its own file.
    std::string GetBundlesFileName() const;
    int GetFullBundleVersion(int version) const;

    // Keeps and reads a list that was just downloaded.
    bool SaveBundlesList(const std::string& text);
    void KeepBundlesList(const std::string& text); // only for the next start
    bool ReadBundlesListFromFile();
    // True when it held a bundle.
    bool ReadBundlesJson(std::string_view text);

    // What is shipped, then the callback, also when nothing is.
    void ReadStreamingAssetsJson(const Action<>& callback);
    // Takes the shipped list in place of the server's, and keeps it.
    bool ReadBundleListFromStreamingAssetsList();
    // For a start without the server: the list that it sent last, or the shipped one when there is none, when it is
    // older than what is shipped, or when its bundles haven't come yet. Who has played with some of them keeps it, if
    // those are enough to start.
    bool ReadStoredBundlesList();
    // Whether the save was last played with more than that version of the bundles.
    static bool HasPlayedMoreThan(int bundleVersion);

private:
    std::string BundlesFilePath() const;
};
