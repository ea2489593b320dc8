/*
 * Finds assets by class and name in the open bundles, makes them from their files when first asked
 * for, and owns the one object of each. Find looks among earlier answers and then lets Search go
 * through the kinds; a file ends in Load or, for settings, MakeSettings, and a part of a bigger
 * asset is found by FindPart. FindLater reads and decodes in the background, then goes through the
 * same Load. Bundles own the assets, while the indexes `parts` and `found` hold bare pointers to
 * them and must be emptied before assets are erased.
 */
#include "engine/assets/asset_store.h"

#include "engine/assets/bundle_files.h"
#include "engine/assets/engine_kinds.h"
#include "engine/base/background.h"
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/formats/json.h"
#include "engine/formats/records.h"

#include <filesystem>

namespace engine {
namespace {

constexpr std::string_view BuiltIn = "builtin";

// Without a slash `rfind` gives npos, and npos + 1 is 0: the whole path is the name.
std::string_view FileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }
std::string_view Extension(std::string_view path) {
    const std::string_view name = FileName(path);
    // The dot belongs to the extension: ".png" for "ui/coin.png". A name without one has an empty
    // extension, and dots in folders don't count.
    return name.substr(std::min(name.rfind('.'), name.size()));
}
std::string_view Stem(std::string_view path) {
    const std::string_view name = FileName(path);
    return name.substr(0, name.size() - Extension(name).size());
}
std::string_view Folder(std::string_view path) {
    // "ui/coin.png" gives "ui". The limit keeps "coin.png", which has no slash to take off, from
    // going below 0.
    return path.substr(0, path.size() - std::min(FileName(path).size() + 1, path.size()));
}

// How many folders two paths share, counted from the file upwards.
int SharedFolders(std::string_view a, std::string_view b) {
    // The names of the files themselves aren't compared. "x/ui/icons/coin.png" and "ui/icons/coin"
    // share "icons" and "ui", so 2; then the second has no folder left.
    for (int shared = 0;; ++shared) {
        const size_t endA = a.rfind('/'), endB = b.rfind('/');
        if (endA == a.npos || endB == b.npos) return shared;
        a = a.substr(0, endA);
        b = b.substr(0, endB);
        if (FileName(a) != FileName(b)) return shared;
    }
}

// Found by a name without making a string of it.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
using AssetsByName = std::unordered_map<std::string, Asset*, TextHash, std::equal_to<>>;

} // namespace

struct AssetStore::Bundle {
    std::string name;
    std::shared_ptr<BundleFiles> files;
    // Keys and pointers point into the names that `files` holds, so they are good only as long as
    // it lives.
    std::unordered_map<std::string_view, std::vector<const std::string*>> byStem;
    // By path and kind, since a file may serve as two. Null: broken, or just being read.
    std::unordered_map<std::string, std::unique_ptr<Asset>> assets;
    // The parts belong to wholes in `assets`. An index that exists covers all files of its kind,
    // even when it is empty.
    std::unordered_map<const AssetKind*, AssetsByName> parts;
    // What was found before, by the class and name that were asked for: some ask every frame.
    std::unordered_map<const Class*, AssetsByName> found;

    Bundle(std::string_view itsName, std::shared_ptr<BundleFiles> f) : name(itsName), files(std::move(f)) {
        for (const std::string& path : files->Names()) byStem[Stem(path)].push_back(&path);
    }

    // Among files of the right name and extension the one wins that shares the most folders with
    // the wanted path. For "icons/coin", "ui/icons/coin.png" shares 1 and beats "shop/coin.png"
    // with 0; of equals the first stays.
    const std::string* FindFile(std::string_view wanted, const std::vector<std::string>& extensions) const {
        const std::string* best = nullptr;
        // Below 0, so that a file which shares no folder is still better than none.
        int most = -1;
        // "v1.2" may be a whole name or end in an extension.
        for (const std::string_view stem : {FileName(wanted), Stem(wanted)}) {
            const auto found = byStem.find(stem);
            // The name without its extension is tried only when the whole name has found nothing.
            if (best || found == byStem.end()) continue;
            for (const std::string* path : found->second) {
                if (std::find(extensions.begin(), extensions.end(), Extension(*path)) == extensions.end()) continue;
                const int shared = SharedFolders(*path, wanted);
                if (shared > most) {
                    best = path;
                    most = shared;
                }
            }
        }
        return best;
    }

    static std::string Key(const AssetKind& kind, const std::string& path) {
        // With an empty path this is the beginning of all keys of a kind, by which Release knows
        // settings.
        return kind.itsClass->Name() + std::to_string(uintptr_t(kind.itsClass)) + ":" + path;
    }
};

struct AssetStore::State {
    std::vector<std::string> folders;
    std::vector<AssetKind> kinds; // the first is settings, of any class
    // Closed bundles are no longer searched; they only keep assets that are still in use.
    std::vector<std::unique_ptr<Bundle>> open, closed;
};

AssetStore::State& AssetStore::Get() {
    static State* const state = [] {
        auto* s = new State; // never destroyed, as assets may be asked for until the very end
        s->kinds = EngineKinds();
        // Set by the first call of Get; until then FindAsset answers null. Only the first slash
        // divides: "base_ui/icons/coin" is "icons/coin" in the bundle "base_ui".
        findAsset = [](const Class* wanted, std::string_view path) -> Asset* {
            const size_t slash = path.find('/');
            Asset* found = slash == path.npos ? nullptr : Find(wanted, path.substr(0, slash), path.substr(slash + 1));
            const Class* itsClass = found ? Classes::Of(*found) : nullptr;
            // A settings file may name another class than the wanted one. For an interface there
            // is no class to compare, and the caller's cast decides.
            return wanted && itsClass && !itsClass->IsA(*wanted) ? nullptr : found;
        };
        return s;
    }();
    return *state;
}

void AssetStore::SetFolders(std::vector<std::string> folders) { Get().folders = std::move(folders); }

AssetStore::Bundle* AssetStore::FindBundle(std::string_view name) {
    for (const auto& bundle : Get().open)
        if (bundle->name == name) return bundle.get();
    // The built-in bundle opens itself when first asked for; others must have been opened. Open
    // answers true only when the bundle is in the list, so this calls itself just once.
    if (name == BuiltIn && Open(name)) return FindBundle(name);
    return nullptr;
}

bool AssetStore::Open(std::string_view bundle) {
    if (IsOpen(bundle)) return true;
    if (!engine::Files::IsSafeName(bundle)) return false; // content may ask for any folder of the device
    std::vector<std::string> places;
    for (const std::string& folder : Get().folders)
        for (const char* ending : {"", ".zip"}) {
            // With the folders a and b the order is a/name, a/name.zip, b/name, b/name.zip, and
            // all that exist are opened together as one bundle. The error code keeps a place that
            // can't be looked at from throwing.
            std::string place = folder + "/" + std::string(bundle) + ending;
            std::error_code error;
            if (std::filesystem::exists(place, error)) places.push_back(std::move(place));
        }
    std::shared_ptr<BundleFiles> files = places.empty() ? nullptr : BundleFiles::Open(places);
    if (files) Get().open.push_back(std::make_unique<Bundle>(bundle, std::move(files)));
    return IsOpen(bundle);
}

bool AssetStore::Open(std::string_view bundle, const std::string& place) {
    if (IsOpen(bundle)) return true;
    std::shared_ptr<BundleFiles> files = BundleFiles::Open({place});
    if (files) Get().open.push_back(std::make_unique<Bundle>(bundle, std::move(files)));
    return IsOpen(bundle);
}

bool AssetStore::IsOpen(std::string_view bundle) {
    return std::any_of(Get().open.begin(), Get().open.end(), [bundle](const auto& b) { return b->name == bundle; });
}

void AssetStore::Close(std::string_view bundle, Taken taken) {
    State& state = Get();
    const auto found =
        std::find_if(state.open.begin(), state.open.end(), [bundle](const auto& b) { return b->name == bundle; });
    if (found == state.open.end()) return;
    std::unique_ptr<Bundle> closing = std::move(*found);
    state.open.erase(found);
    // What is still in use lives on among the closed. Otherwise `closing` ends with this function
    // and takes all its assets along, used or not.
    if (taken == Taken::Stays) state.closed.push_back(std::move(closing));
    ReleaseUnused();
}

// One pass over a bundle; true when something went, so that the callers try again.
bool AssetStore::Release(Bundle& bundle, bool settingsToo) {
    const std::vector<AssetKind>& kinds = Get().kinds;
    const std::string settings = Bundle::Key(kinds.front(), "");
    const auto goes = [&](const auto& entry) {
        const auto& [key, asset] = entry;
        // The empty place of a broken file goes too, so the file is read again when it is next
        // asked for.
        if (!asset) return true;
        // A whole also stays while only one of its parts is referred to, since the part lives in
        // it.
        bool used = asset->IsReferredTo() || (!settingsToo && key.starts_with(settings));
        for (const AssetKind& kind : kinds)
            if (kind.parts && kind.itsClass->Id() == typeid(*asset))
                kind.parts(*asset, [&used](const std::string&, Asset& part) { used |= part.IsReferredTo(); });
        return !used;
    };
    // Both may point to what is erased below; they fill again when asked.
    bundle.parts.clear();
    bundle.found.clear();
    return std::erase_if(bundle.assets, goes) > 0;
}

void AssetStore::ReleaseUnused() {
    State& state = Get();
    // What goes may have been the last to refer to something else.
    for (bool more = true; std::exchange(more, false);)
        for (const auto& bundle : state.closed) more |= Release(*bundle, true);
    std::erase_if(state.closed, [](const auto& bundle) { return bundle->assets.empty(); });
}

// After each pass over the open bundles the closed ones follow, as what went may have been the
// last to use something there. It ends when a pass finds nothing.
void AssetStore::ReleaseAllUnused() {
    for (bool more = true; std::exchange(more, false); ReleaseUnused())
        for (const auto& bundle : Get().open) more |= Release(*bundle, false);
}

std::vector<std::string> AssetStore::Files(std::string_view bundle) {
    const Bundle* found = FindBundle(bundle);
    return found ? found->files->Names() : std::vector<std::string>();
}

// Unlike releasing, this ends assets that are still referred to. The kinds stay, but the folders
// must be set again before a bundle can be opened by its name.
void AssetStore::Clear() {
    Get().open.clear();
    Get().closed.clear();
    Get().folders.clear();
}

Asset* AssetStore::Find(const Class* wanted, std::string_view bundleName, std::string_view name) {
    Bundle* bundle = FindBundle(bundleName);
    if (!bundle || name.empty()) return nullptr;
    if (const auto known = bundle->found.find(wanted); known != bundle->found.end())
        if (const auto found = known->second.find(name); found != known->second.end()) return found->second;
    Asset* found = Search(*bundle, wanted, name);
    // Only what was found is remembered. The entry is looked up anew, since Search may have
    // emptied `found` when a settings file was broken.
    if (found) bundle->found[wanted].emplace(name, found);
    return found;
}

Asset* AssetStore::Search(Bundle& bundle, const Class* wanted, std::string_view name) {
    const bool any = wanted == &ClassOf<Asset>();
    bool known = false;
    for (const AssetKind& kind : Get().kinds) {
        if (!wanted) break; // interfaces are wanted without a class, and only settings have them
        const bool whole = any || kind.itsClass->IsA(*wanted);
        const bool part = kind.partClass && (any || kind.partClass->IsA(*wanted));
        // Set as soon as any kind makes such a class, so that a missing picture isn't looked for
        // among the settings.
        known |= whole || part;
        // The first kind that has a fitting file decides. If that file is broken the answer is
        // null, and no other kind is tried.
        if (const std::string* path = whole ? bundle.FindFile(name, kind.extensions) : nullptr)
            return Load(bundle, kind, wanted, *path, {}, {});
        if (Asset* found = part ? FindPart(bundle, kind, name) : nullptr) return found;
    }
    // A class that no kind makes is a settings asset's.
    const AssetKind& settings = Get().kinds.front();
    const std::string* path = known ? nullptr : bundle.FindFile(name, settings.extensions);
    return path ? Load(bundle, settings, wanted, *path, {}, {}) : nullptr;
}

Asset* AssetStore::FindPart(Bundle& bundle, const AssetKind& kind, std::string_view name) {
    const auto collect = [&](const std::string& path, AssetsByName& into) {
        if (Asset* whole = Load(bundle, kind, kind.itsClass, path, {}, {}))
            kind.parts(*whole, [&](const std::string& partName, Asset& part) {
                // Load names only whole assets, so a part gets its path here, from its own name
                // and not from the file's.
                part.path = bundle.name + "/" + partName;
                into.emplace(partName, &part);
            });
    };
    const auto look = [&](const AssetsByName& parts) -> Asset* {
        for (const std::string_view each : {FileName(name), Stem(name)})
            if (const auto found = parts.find(each); found != parts.end()) return found->second;
        return nullptr;
    };
    if (!bundle.parts.contains(&kind)) {
        // One that lies in a file of its name, or of its folder's, is had without reading all others.
        for (const std::string_view file : {name, Folder(name)}) {
            // Not kept as the index of the kind, because it covers a single file.
            AssetsByName nearby;
            if (const std::string* path = bundle.FindFile(file, kind.extensions)) collect(*path, nearby);
            if (Asset* part = look(nearby)) return part;
        }
        // Reads every file of the kind, once: from here on the index answers, also for parts that
        // don't exist.
        auto& all = bundle.parts[&kind];
        for (const std::string& path : bundle.files->Names())
            if (std::find(kind.extensions.begin(), kind.extensions.end(), Extension(path)) != kind.extensions.end())
                collect(path, all);
    }
    return look(bundle.parts[&kind]);
}

Asset* AssetStore::Load(Bundle& bundle, const AssetKind& kind, const Class* wanted, const std::string& path,
                        std::string bytes, std::any decoded) {
    const std::string key = Bundle::Key(kind, path);
    // Null for a file that was broken, or that is being read further up the stack.
    if (const auto found = bundle.assets.find(key); found != bundle.assets.end()) return found->second.get();
    // An empty place: a broken file is complained of once, and one that needs itself doesn't go round for ever.
    bundle.assets[key];

    AssetFile file{bundle.name + "/" + path, std::move(bytes), std::move(decoded)};
    // Nothing was read ahead, so it is done now. A file that can't be read counts as empty.
    if (file.bytes.empty() && !file.decoded.has_value()) {
        file.bytes = bundle.files->Read(path).value_or("");
        if (kind.decode) file.decoded = kind.decode(file.bytes);
    }
    // Holds the files themselves and not the bundle, so it still works when the bundle is gone.
    // For "ui/coin.png" the folder is "ui/", for "coin.png" it is empty.
    file.readBeside = [files = bundle.files, folder = path.substr(0, path.rfind('/') + 1)](const std::string& name) {
        return files->Read(folder + name);
    };
    std::unique_ptr<Asset> made;
    try {
        // A kind without `make` is settings, whose content tells what to create.
        if (!kind.make) return MakeSettings(bundle, key, wanted, file);
        made = kind.make(file);
    } catch (const FormatError& error) {
        Log::Error(file.path + ": " + error.what());
    }
    if (made) {
        made->path = bundle.name + "/" + path.substr(0, path.size() - Extension(path).size());
        bundle.assets[key] = std::move(made);
    }
    return bundle.assets[key].get();
}

// Settings are known before their fields are read, so that they may refer to each other in circles.
Asset* AssetStore::MakeSettings(Bundle& bundle, const std::string& key, const Class* wanted, const AssetFile& file) {
    JsonReader reader(file.bytes);
    reader.source = file.path;
    try {
        reader.Next();
        ReadContent(reader, [&](const std::string& className) -> Made {
            // The class that was asked for counts only when the file names none.
            const Class* itsClass = className.empty() ? wanted : Classes::Find(className);
            if (!itsClass) reader.Fail(className.empty() ? "no class is named" : "there is no class " + className);
            std::unique_ptr<Watched> made(itsClass->CreateWatched());
            Asset* asset = dynamic_cast<Asset*>(made.get());
            if (!asset) reader.Fail("no asset can be made of the class " + itsClass->Name());
            // Until here `made` owns the object, so that it isn't lost when Fail throws; from here
            // on the bundle does.
            made.release();
            asset->path = file.path.substr(0, file.path.size() - Extension(file.path).size());
            bundle.assets[key].reset(asset);
            // This cast gives the beginning of the whole object, which may differ from the address
            // of its Asset part.
            return {itsClass, dynamic_cast<void*>(asset)};
        });
        reader.RequireEnd();
    } catch (const FormatError& error) {
        Log::Error(file.path + ": " + error.what());
        bundle.found.clear(); // assets that the broken one refers to may have found it meanwhile
        // The object was already known with half its fields read. Its empty place stays, and the
        // file isn't tried again until a release removes it.
        bundle.assets[key].reset();
    }
    return bundle.assets[key].get();
}

// `done` is called before this returns when nothing is found, and later otherwise.
void AssetStore::FindLater(const Class* wanted, std::string_view bundleName, std::string_view name,
                           std::function<void(Asset*)> done) {
    Bundle* bundle = FindBundle(bundleName);
    const AssetKind* kind = nullptr;
    const std::string* path = nullptr;
    // Only whole files of a kind are read in the background. For parts, interfaces and settings of
    // a class that no kind makes, `path` stays null and Find does the work at once.
    for (const AssetKind& each : Get().kinds)
        if (bundle && !path && wanted && each.itsClass->IsA(*wanted)) {
            kind = &each;
            path = bundle->FindFile(name, each.extensions);
        }
    if (!path || bundle->assets.contains(Bundle::Key(*kind, *path))) {
        // Nothing to read, or a part of something, whose index is small.
        if (!Find(wanted, bundleName, name)) return done(nullptr);
        // The empty job only puts `done` off until later. It asks Find again instead of keeping
        // the pointer, since the asset may be released in between.
        Background::Run([] {}, [=, bundle = std::string(bundleName),
                                name = std::string(name)] { done(Find(wanted, bundle, name)); });
        return;
    }
    // Both halves share it. It keeps the files open even if the bundle is closed while they are
    // read.
    struct Job {
        std::shared_ptr<BundleFiles> files;
        std::string path, bytes;
        std::any decoded;
    };
    auto job = std::make_shared<Job>(Job{bundle->files, *path});
    // `kind` may be used from the other thread, as the kinds are filled once and never destroyed.
    // `decode` runs there too, so it must not touch the store.
    Background::Run(
        [job, kind] {
            job->bytes = job->files->Read(job->path).value_or("");
            if (kind->decode) job->decoded = kind->decode(job->bytes);
        },
        [=, name = std::string(bundleName)] {
            // Asked first because FindBundle would open the built-in bundle anew.
            Bundle* still = IsOpen(name) ? FindBundle(name) : nullptr;
            // A bundle of that name may have been closed and opened again; then what was read
            // belongs to the old one, and the answer is null.
            const bool same = still && still->files == job->files;
            // If someone else has loaded the asset meanwhile, Load answers with that one and drops
            // these bytes.
            done(same ? Load(*still, *kind, wanted, job->path, std::move(job->bytes), std::move(job->decoded))
                      : nullptr);
        });
}

Asset::~Asset() = default;
template const Class& ClassOf<Asset>();

} // namespace engine
