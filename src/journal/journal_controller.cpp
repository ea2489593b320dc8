/*
 * Reads story photos, friends and torn old photos from XML, merges in what the save has unlocked
 * and carries out new unlocks. The three public lists are the state that all of it works on:
 * ReadXml() rebuilds them with the file's flags, ApplyProgress() adds those of the save, and
 * WriteProgress() puts them into a block. The reading has to come first, since ApplyProgress()
 * marks only entries that are there, and a later reading would drop its marks. The unlocking
 * methods set a flag and then save.
 */
#include "journal/journal_controller.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/assets/asset_store.h"
#include "persistence/storage_controller.h"
#include "persistence/story/journal_block.h"
#include "story/quests/quest_system.h"
#include "story/quests/quests_xml_reader.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/ui_constants.h"

namespace {

// Points into the list itself, so the result is good only until the list grows or is cleared.
template <class T> T* WithId(std::vector<T>& list, const std::string& id) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const T& one) { return one.id == id; });
    return found == list.end() ? nullptr : &*found;
}

template <class T> void UnlockIn(std::vector<T>& list, const std::string& id) {
    if (T* entry = WithId(list, id)) entry->unlocked = true;
}

// Takes its list by value: the caller's own stays whole, and what comes back are copies, so
// unlocking one of those changes nothing in the journal.
template <class T> std::vector<T> UnlockedOf(std::vector<T> list) {
    std::erase_if(list, [](const T& one) { return !one.unlocked; });
    return list;
}

void TellOfNews(const char* badge) {
    // Without a notifications controller there is no badge to light, but the save is made all the
    // same.
    if (Game()->UINotifications()) Game()->UINotifications()->SetViewedNotifier(badge, false);
    Save()->SaveAll(false);
}

} // namespace

std::string JournalFriend::LocalizedName() const { return Language::Get("JournalFriends." + id + ".Name", "Journal"); }
std::string JournalFriend::UnavailableName() { return Language::Get("JournalFriends.Unavailable.Name", "Journal"); }
std::string JournalFriend::LocalizedDescription() const {
    // Without a later quest or a quest system the usual description is shown. A friend with the id
    // "x" has the text JournalFriends.x.Desc until that quest is completed, then
    // JournalFriends.x.Later.
    const bool isLater =
        !later.empty() && QuestSystem::HasInstance() && QuestSystem::Instance()->IsQuestCompleted(later);
    return Language::Get("JournalFriends." + id + (isLater ? ".Later" : ".Desc"), "Journal");
}

std::vector<PhotoFragment> HistoricalPhoto::GetUnlockedFragments() const { return UnlockedOf(fragments); }

void HistoricalPhoto::ApplyProgress(int64_t mask) {
    // The "or" keeps open what is open already, whatever the mask says. Fragments 1, 2 and 3 have
    // the bits 1, 2 and 4, so a mask of 5 opens 1 and 3.
    for (PhotoFragment& fragment : fragments) fragment.unlocked |= (mask & fragment.Bit()) != 0;
}

// ---- Reading

bool JournalController::ReadXml() {
    if (const auto file = engine::AssetStore::Get<engine::TextAsset>("settings", XML_NAME))
        return ReadXml(file->Text());
    Log::Info("Problem loading journal XML");
    return false;
}

bool JournalController::ReadXml(std::string_view xml) {
    using engine::XmlElement;
    // An entry without the attribute starts locked.
    const auto isUnlocked = [](const XmlElement& e) {
        return e.Has("unlocked") && QuestsXMLReader::Flag(e, e.Get("unlocked"));
    };
    const auto idOf = [](const XmlElement& e) {
        if (!e.Has("id")) e.Fail("id is missing");
        return std::string(e.Get("id"));
    };
    try {
        const XmlElement root = XmlElement::Parse(xml);
        for (const XmlElement& section : root.FindAll("story")) {
            // Cleared only when the section is there, so a file without it leaves the list as it
            // was. Where an id comes twice, the first entry counts.
            storyPhotos.clear();
            for (const XmlElement& e : section.FindAll("photo"))
                if (!WithId(storyPhotos, idOf(e))) storyPhotos.push_back({idOf(e), isUnlocked(e)});
        }
        for (const XmlElement& section : root.FindAll("friends")) {
            friends.clear();
            for (const XmlElement& e : section.FindAll("photo"))
                if (!WithId(friends, idOf(e)))
                    friends.push_back({idOf(e), isUnlocked(e), std::string(e.Get("unlockedsprite")),
                                       std::string(e.Get("lockedsprite")), std::string(e.Get("later"))});
        }
        for (const XmlElement& section : root.FindAll("historicalphotos")) {
            historicalPhotos.clear();
            for (const XmlElement& itsPhoto : section.FindAll("photo")) {
                // The reference is good until the next photo is appended, and by then its
                // fragments are in.
                HistoricalPhoto& photo = historicalPhotos.emplace_back();
                photo.id = itsPhoto.Get("id");
                for (const XmlElement& e : itsPhoto.FindAll("fragment"))
                    photo.fragments.push_back({e.Int("id"), isUnlocked(e), std::string(e.Get("spritename")),
                                               e.Int("pointx"), e.Int("pointy")});
            }
        }
        return true;
    } catch (const engine::FormatError& error) {
        Log::Error(std::string("journal.xml, ") + error.what());
        return false;
    }
}

// ---- The save

void JournalController::ApplyProgress() {
    JournalBlock& block = *Save()->SavesData()->jb;
    // The lists are dereferenced right below, so this has to come first.
    block.Fix();
    for (const std::string& id : *block.stories) UnlockIn(storyPhotos, id);
    for (const std::string& id : *block.friends) UnlockIn(friends, id);
    for (const HistoricalPhotoSaveItem& item : *block.historical)
        if (HistoricalPhoto* photo = WithId(historicalPhotos, item.id)) photo->ApplyProgress(item.frags);
}

void JournalController::WriteProgress(JournalBlock& block) const {
    block.Fix();
    for (const StoryPhoto& photo : storyPhotos)
        if (photo.unlocked && !Contains(block.stories, photo.id)) block.stories->push_back(photo.id);
    for (const JournalFriend& one : friends)
        if (one.unlocked && !Contains(block.friends, one.id)) block.friends->push_back(one.id);
    for (const HistoricalPhoto& photo : historicalPhotos) {
        // A photo gets an entry even when none of its fragments is unlocked. Bits are only added:
        // if the save has 5 and fragment 2 is unlocked here, it becomes 7.
        HistoricalPhotoSaveItem* item = WithId(*block.historical, photo.id);
        if (!item) (item = &block.historical->emplace_back())->id = photo.id;
        for (const PhotoFragment& fragment : photo.fragments)
            if (fragment.unlocked) item->frags |= fragment.Bit();
    }
}

// ---- Unlocking

std::vector<StoryPhoto> JournalController::GetUnlockedStoryPhotos() const { return UnlockedOf(storyPhotos); }

void JournalController::UnlockJournalFriend(const std::string& id) {
    // Whoever is in the journal already is no news.
    if (const JournalFriend* known = WithId(friends, id); known && known->unlocked) return;
    UnlockIn(friends, id);
    TellOfNews(UIConstants::UI_NOTIFICATION_KEY_FRIENDS);
}

void JournalController::UnlockStoryPhoto(const std::string& id) {
    UnlockIn(storyPhotos, id);
    TellOfNews(UIConstants::UI_NOTIFICATION_KEY_STORY_PHOTOS);
}

void JournalController::UnlockPhotoFragment(PhotoFragment& fragment) {
    fragment.unlocked = true;
    // Asked after the flag is set, so the last missing piece of all gives null here. Only then is
    // the badge lit; until then the piece is just saved.
    if (GetCurrentHistoricalPhoto())
        Save()->SaveAll(false);
    else
        TellOfNews(UIConstants::UI_NOTIFICATION_KEY_HISTORICAL_PHOTOS);
}

HistoricalPhoto* JournalController::GetCurrentHistoricalPhoto() {
    // The order of the list decides which photo is pieced together next. One without fragments
    // counts as whole, 0 of 0, and is passed over.
    for (HistoricalPhoto& photo : historicalPhotos)
        if (!photo.IsAllFragmentsUnlocked()) return &photo;
    return nullptr;
}

PhotoFragment* JournalController::GetRandomPhotoFragment() {
    HistoricalPhoto* photo = GetCurrentHistoricalPhoto();
    if (!photo) return nullptr;
    std::vector<PhotoFragment*> lacking;
    for (PhotoFragment& fragment : photo->fragments)
        if (!fragment.unlocked) lacking.push_back(&fragment);
    // A photo that isn't whole lacks at least one piece, so there is something to draw from. The
    // pointer leads to the journal's own fragment, not to a copy, and can be passed on to
    // UnlockPhotoFragment().
    return lacking[Random::Range(0, int(lacking.size()))];
}

void JournalController::UnlockNextPhotoFragments(int count) {
    // The count goes down only at a locked fragment, as that is tested first. With a count of 2,
    // piece 1 open and 2, 3 and 4 locked, pieces 2 and 3 are opened. What a photo doesn't use up
    // goes on to the next one, and each piece is saved by itself.
    for (HistoricalPhoto& photo : historicalPhotos)
        for (PhotoFragment& fragment : photo.fragments)
            if (!fragment.unlocked && count-- > 0) UnlockPhotoFragment(fragment);
}
