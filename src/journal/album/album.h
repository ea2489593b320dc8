#pragma once
#include "journal/journal_controller.h"
#include "ui/lists/container.h"

class FBFriend;
struct Friend;

// The journal's pages of photos and friends. Each list shows all there is to collect, and is brought up to date by
// UpdateContainer.

namespace engine {
class Image;
class Text;
} // namespace engine

class UIJournalFriend : public UIObject<JournalFriend> {
public:
    static void Describe(ClassInfo<UIJournalFriend>& c);

private:
    void OnOriginSet() override;
    Ref<engine::Image> photoImage;
    Ref<engine::Text> nameTextElement, descTextElement;
    Color strangerColor; // of somebody whom the player hasn't met
};

class UIStoryPhoto : public UIObject<StoryPhoto> {
public:
    static void Describe(ClassInfo<UIStoryPhoto>& c);

private:
    void OnOriginSet() override;
    void OnPhotoClick();
    Ref<engine::Image> photoImage;
    Ref<engine::Text> descriptionTextElement;
    Ref<SceneObject> goLocked;
};

class UIPhotoFragment : public UIObject<PhotoFragment> {
    void OnOriginSet() override;
};

template <class View, class Entry> class UIAlbumPage : public UIContainer<View, Entry> {
public:
    void Show(const std::vector<Entry>& entries) {
        for (const Entry& entry : entries) this->Add(entry)->SetOrigin(entry);
    }
    std::string GetKey(const Entry& entry) const override {
        if constexpr (std::integral<decltype(entry.id)>)
            return std::to_string(entry.id);
        else
            return entry.id;
    }
};
class UIPhotoFragmentsContainer : public UIAlbumPage<UIPhotoFragment, PhotoFragment> {};

// Nothing, the pieces that were found, or the whole photo with what is written below it.
class UIHistoricalPhoto : public UIObject<HistoricalPhoto> {
public:
    static void Describe(ClassInfo<UIHistoricalPhoto>& c);

private:
    void OnOriginSet() override;
    Ref<SceneObject> goLock;
    Ref<engine::Image> imageUnlocked;
    Ref<UIPhotoFragmentsContainer> fragmentsContainer;
    Ref<engine::Text> titleText, descriptionText;
};

class UIJournalFriendsContainer : public UIAlbumPage<UIJournalFriend, JournalFriend> {
public:
    void UpdateContainer() override;
};
class UIStoryPhotosContainer : public UIAlbumPage<UIStoryPhoto, StoryPhoto> {
public:
    void UpdateContainer() override;
};
class UIHistoricalPhotosContainer : public UIAlbumPage<UIHistoricalPhoto, HistoricalPhoto> {
public:
    void UpdateContainer() override;
};

// The faces of those whom the player knows from the social network.
class UIFrendies : public UIObject<Shared<Friend>> {
public:
    static void Describe(ClassInfo<UIFrendies>& c);

private:
    void OnOriginSet() override;
    Ref<engine::Image> iconImage;
};
class UIFrendiesContainer : public UIContainer<UIFrendies, Shared<Friend>> {
public:
    static void Describe(ClassInfo<UIFrendiesContainer>& c) { c.Base<UIContainer<UIFrendies, Shared<Friend>>>(); }
    using UIContainer::UpdateContainer;
    void UpdateContainer(const std::vector<Shared<FBFriend>>& friends);
    void ClearAllItems() { Clear(); }
    std::string GetKey(const Shared<Friend>& one) const override;
};

// So many friends bring so many friend points.
class UIFrendiesSet : public Component {
public:
    static void Describe(ClassInfo<UIFrendiesSet>& c);
    void Unlock(bool status);
    Rect FrendiesRect() const;
    void OnCreated() override;

    int friendsCount = 0, frendiesCount = 0;

private:
    Ref<engine::Text> friendsCountT, frendiesCountT;
    Ref<SceneObject> unlockedImage, lockedImage, frendiesImage;
};
