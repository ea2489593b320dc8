/*
 * Fills the journal's album pages from the journal's data. A container adds the entries and sets
 * each view's origin, and OnOriginSet then draws the entry whether it is unlocked or not, so a
 * locked one still takes its place on the page. Photo captions are looked up by the entry's id
 * plus a suffix. Rows of social friends work differently: their picture may arrive later, when the
 * row may already belong to somebody else.
 */
#include "journal/album/album.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/language/localized_asset.h"
#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/friends/friend_rows.h"
#include "social/friends/friends_platform.h"
#include "ui/windows/ui_main_controller.h"

static Ref<engine::Sprite> AlbumPicture(const std::string& name) {
    return LocalizedAsset::InLanguage(engine::AssetStore::Get<engine::Sprite>("commonresources", name));
}

// Seen only once it is earned.
static void Caption(const Ref<engine::Text>& text, bool earned, const std::string& key) {
    // While hidden, the text keeps whatever it had, since no key is looked up for it.
    text->Object().SetActive(earned);
    if (earned) text->SetText(Language::Get(key, "Journal"));
}

void UIJournalFriend::Describe(ClassInfo<UIJournalFriend>& c) {
    c.Base<Component>();
    FIELDS(c, photoImage, nameTextElement, descTextElement, strangerColor);
}

void UIJournalFriend::OnOriginSet() {
    const JournalFriend& one = Origin();
    photoImage->SetSprite(AlbumPicture(one.CurrentSpriteName()));
    // The colour is set in both cases, so that a view which showed a stranger loses the tint once
    // its friend is unlocked.
    photoImage->SetColor(one.unlocked ? Color() : strangerColor);
    nameTextElement->SetText(one.unlocked ? one.LocalizedName() : JournalFriend::UnavailableName());
    descTextElement->SetText(one.unlocked ? one.LocalizedDescription() : std::string());
}

void UIStoryPhoto::Describe(ClassInfo<UIStoryPhoto>& c) {
    c.Base<Component>();
    FIELDS(c, photoImage, descriptionTextElement, goLocked);
    METHODS(c, OnPhotoClick);
}

// As large as on its evening, when no counters hang before it either.
void UIStoryPhoto::OnPhotoClick() { Windows()->GetWindow("StoryPhotoDialog")->Open({}, {Origin().id}); }

// The tilt at the end depends only on the place among the siblings, so a photo doesn't jump when
// it is drawn again. Places 0 to 4 give -2, 0, 2, -1 and 1 degrees, and then it repeats.
void UIStoryPhoto::OnOriginSet() {
    const StoryPhoto& photo = Origin();
    goLocked->SetActive(!photo.unlocked);
    photoImage->Object().SetActive(photo.unlocked);
    if (photo.unlocked) photoImage->SetSprite(AlbumPicture(photo.id));
    Caption(descriptionTextElement, photo.unlocked, photo.id + ".Desc");
    // Nobody pastes straight.
    Object().SetLocalAngles({0, 0, float(int(Object().SiblingIndex()) * 7 % 5 - 2)});
}

void UIPhotoFragment::OnOriginSet() {
    const Ref<engine::Image> image = Get<engine::Image>();
    image->SetSprite(AlbumPicture(Origin().spriteName));
    // The native size is that of the sprite, so the sprite has to be set first.
    image->SetNativeSize();
    image->Transform().SetAnchoredPosition({float(Origin().pointX), float(Origin().pointY)});
}

void UIHistoricalPhoto::Describe(ClassInfo<UIHistoricalPhoto>& c) {
    c.Base<Component>();
    FIELDS(c, goLock, imageUnlocked, fragmentsContainer, titleText, descriptionText);
}

void UIHistoricalPhoto::OnOriginSet() {
    const HistoricalPhoto& photo = Origin();
    // At most one of the two is true. When neither is, some pieces were found and others weren't,
    // and the container shows those that were.
    const bool isLost = photo.IsAllFragmentsLocked(), isWhole = !isLost && photo.IsAllFragmentsUnlocked();
    goLock->SetActive(isLost);
    // Active for a lost photo too, together with the lock; only a whole photo swaps the container
    // for imageUnlocked.
    fragmentsContainer->Object().SetActive(!isWhole);
    imageUnlocked->Object().SetActive(isWhole);
    if (isWhole)
        imageUnlocked->SetSprite(AlbumPicture(photo.id));
    else
        fragmentsContainer->Show(photo.GetUnlockedFragments());
    Caption(titleText, isWhole, photo.id + ".Title");
    Caption(descriptionText, isWhole, photo.id + ".Desc");
}

// Show doesn't filter, so locked entries get a view as well.
void UIJournalFriendsContainer::UpdateContainer() { Show(Game()->Journal()->friends); }
void UIStoryPhotosContainer::UpdateContainer() { Show(Game()->Journal()->storyPhotos); }
void UIHistoricalPhotosContainer::UpdateContainer() { Show(Game()->Journal()->historicalPhotos); }

// ---- Friends from the social network

void UIFrendies::Describe(ClassInfo<UIFrendies>& c) {
    c.Base<Component>();
    FIELDS(c, iconImage);
}

void UIFrendies::OnOriginSet() {
    const Shared<FBFriend>& one = Origin()->FriendInfo;
    if (one->Icon()) return iconImage->SetSprite(one->Icon());
    // A picture is asked for only while the row is active, and not for a friend who has just the
    // silhouette.
    if (!IsActive() || one->IsSilhouetteStatus) return;
    // By the time the picture comes, the row may have been given another origin. The one it was
    // asked for is captured and compared, so a late picture can't land on the wrong friend.
    one->GetUserImage({this, [this, mine = Origin()](Shared<engine::Sprite> picture) {
                           if (Origin() == mine) iconImage->SetSprite(picture);
                       }});
}

std::string UIFrendiesContainer::GetKey(const Shared<Friend>& one) const { return one->FriendInfo->FriendId; }

// Each call wraps the friends in new Friend objects, so a picture still on its way for an earlier
// row fails the comparison in UIFrendies.
void UIFrendiesContainer::UpdateContainer(const std::vector<Shared<FBFriend>>& friends) {
    Clear();
    for (const Shared<FBFriend>& one : friends) {
        const auto row = MakeShared<Friend>();
        row->FriendInfo = one;
        Add(row);
    }
    // This is the overload without arguments, which the using declaration keeps visible beside
    // this one.
    UpdateContainer();
}

// ---- Friend points

void UIFrendiesSet::Describe(ClassInfo<UIFrendiesSet>& c) {
    c.Base<Component>();
    FIELDS(c, friendsCount, frendiesCount, friendsCountT, frendiesCountT, unlockedImage, lockedImage, frendiesImage);
}

// The counts are written out once here, so they must be set before; changing the fields later
// doesn't change the texts.
void UIFrendiesSet::OnCreated() {
    friendsCountT->SetText(engine::AmountText(friendsCount));
    frendiesCountT->SetText(engine::AmountText(frendiesCount));
}

void UIFrendiesSet::Unlock(bool status) {
    unlockedImage->SetActive(status);
    lockedImage->SetActive(!status);
}

Rect UIFrendiesSet::FrendiesRect() const { return engine::RectTransform::Of(frendiesImage.Get())->WorldRect(); }
