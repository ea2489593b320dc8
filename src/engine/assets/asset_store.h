#pragma once
#include "engine/assets/asset.h"
#include "engine/assets/text_asset.h"
#include "engine/base/event.h"

#include <any>

namespace engine {

// A file that an asset is made of.
struct AssetFile {
    std::string path; // "base_ui/windows/shop.xml"
    std::string bytes;
    std::any decoded; // what `decode` made of the bytes
    // Another file of the same folder, now or later: the bundle stays reachable for it.
    std::function<std::optional<std::string>(const std::string& name)> readBeside;
};

// How files of some kind become assets; engine_kinds.cpp lists them all.
struct AssetKind {
    const Class* itsClass;
    std::vector<std::string> extensions; // ".atlas"
    std::function<std::unique_ptr<Asset>(AssetFile& file)> make;
    // The slow part of it that touches nothing else; asynchronous loading does it on the worker thread.
    std::function<std::any(const std::string& bytes)> decode;
    // Assets that live inside one of this kind and are asked for by their own names, such as sprites.
    const Class* partClass = nullptr;
    std::function<void(Asset& whole, const std::function<void(const std::string& name, Asset& part)>& visit)> parts;
};

// The live assets, by bundle and name. Each is made when it is first asked for; from then on everybody gets the same
// one, and what is changed in it is changed for all. Whatever isn't there (a closed bundle, missing art, an asset of
// another class) is silently none. A broken file is one line in the log and none.
//
// Names may be bare ("shop"), with folders and extension ("Assets/windows/shop.xml"), or anything between: the file
// whose path agrees furthest from its end is taken.
class AssetStore {
public:
    // Where bundles lie, each a folder or a .zip of its name. Earlier folders hide what is in later ones.
    static void SetFolders(std::vector<std::string> folders);

    // False when there is no such bundle.
    static bool Open(std::string_view bundle);
    // From one place of its own, such as a downloaded file.
    static bool Open(std::string_view bundle, const std::string& place);
    static bool IsOpen(std::string_view bundle);
    // What was taken from the bundle is destroyed with it, or stays until nobody refers to it (see ReleaseUnused).
    enum class Taken : uint8_t { Goes, Stays };
    static void Close(std::string_view bundle, Taken taken);
    static void ReleaseUnused();
    // When memory is short: the same in open bundles too. Settings stay, since they keep what was written into them.
    static void ReleaseAllUnused();

    // T is an asset's class or an interface of it.
    template <class T> static Ref<T> Get(std::string_view bundle, std::string_view name) {
        return Ref<T>(dynamic_cast<T*>(Find(ClassFor<T>(), bundle, name)));
    }
    // From the bundle "builtin", which is always there.
    template <class T> static Ref<T> GetBuiltIn(std::string_view name) { return Get<T>("builtin", name); }
    // Reads and decodes beside the game and answers at the start of a later frame; none at once if there is no such
    // file.
    template <class T> static void GetLater(std::string_view bundle, std::string_view name, Action<Ref<T>> done) {
        FindLater(ClassFor<T>(), bundle, name, [done](Asset* found) { done(Ref<T>(dynamic_cast<T*>(found))); });
    }
    // Paths of all files in an open bundle.
    static std::vector<std::string> Files(std::string_view bundle);

    // Everything is closed and destroyed: for tests, and for the end.
    static void Clear();

private:
    struct Bundle;
    struct State;
    template <class T> static const Class* ClassFor() {
        if constexpr (std::derived_from<T, Asset>)
            return &ClassOf<T>();
        else
            return nullptr;
    }
    static State& Get();
    static bool Release(Bundle& bundle, bool settingsToo); // whether anything went
    static Bundle* FindBundle(std::string_view name);
    static Asset* Find(const Class* wanted, std::string_view bundle, std::string_view name);
    static Asset* Search(Bundle& bundle, const Class* wanted, std::string_view name);
    static void FindLater(const Class* wanted, std::string_view bundle, std::string_view name,
                          std::function<void(Asset*)> done);
    static Asset* FindPart(Bundle& bundle, const AssetKind& kind, std::string_view name);
    static Asset* Load(Bundle& bundle, const AssetKind& kind, const Class* wanted, const std::string& path,
                       std::string bytes, std::any decoded);
    static Asset* MakeSettings(Bundle& bundle, const std::string& key, const Class* wanted, const AssetFile& file);
};

} // namespace engine
