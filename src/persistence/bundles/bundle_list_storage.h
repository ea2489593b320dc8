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
    // For a start without the server. Which list wins:
    //   none was stored, or it can't be read                       the shipped one
    //   the stored one is older than what is shipped               the shipped one
    //   all its bundles are here                                   the stored one
    //   some are missing, the player has been in it and can start  the stored one
    //   some are missing, else                                     the shipped one
    bool ReadStoredBundlesList();
    // Whether the save was last played with more than that version of the bundles.
    static bool HasPlayedMoreThan(int bundleVersion);

private:
    std::string BundlesFilePath() const;
};
