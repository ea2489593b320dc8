/*
 * Offers the way to the store page and notes in the save that a reward is due. Opening the dialog
 * is enough for that note; the download button only opens the link. The pack passed as the first
 * param just decides which coins are shown.
 */
#include "social/settings/recommended_update_dialog.h"

#include "core/settings/outside_addresses.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "economy/products/products_pack.h"
#include "engine/text/format.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

void RecommendedUpdateDialog::Describe(ClassInfo<RecommendedUpdateDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, reward, coinsRewardCount, titleText, descriprionText, buttonText, IsAdditionalTextVerification);
    METHODS(c, OnDownloadButtonClick);
}

void RecommendedUpdateDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    PromiseReward();
    ShowReward(param.Object<Products::ProductsPack>(0));
    if (IsAdditionalTextVerification) UpdateText();
}

// Coins only: nothing else has a picture before the bundles are there.
void RecommendedUpdateDialog::ShowReward(const Products::ProductsPack* pack) {
    // Adds up all coin products: 1000 and 500 make 1500. Without a pack or without coins the sum
    // stays 0 and the reward is hidden.
    int coins = 0;
    if (pack)
        for (const Products::Product& product : pack->products)
            if (product.Type() == RewardType::Coins) coins += product.Count();
    reward->SetActive(coins > 0);
    coinsRewardCount->SetText(engine::Format("+{0:,}", coins));
}

void RecommendedUpdateDialog::PromiseReward() {
    const Shared<SavesData>& save = Save()->SavesData();
    // Once the flag is set, opening the dialog again neither saves nor uploads.
    if (save->progress->CheckProgressFlags(ProgressFlags::GetRewardForUpdate)) return;
    // Set before the two calls below, so that both the stored and the uploaded save carry it.
    save->progress->SetProgressFlags(ProgressFlags::GetRewardForUpdate, true);
    GlobalStorageController::Storage().SaveUserProgress(save);
    GameServer::Instance().UploadSave(save);
}

void RecommendedUpdateDialog::UpdateText() {
    // The pairs hold references to the text elements, so SetText in the loop changes the dialog's
    // own.
    const std::pair<engine::Text&, std::string> texts[] = {{*titleText, "ForcedUpdatePopup.Title"},
                                                           {*descriprionText, "ForcedUpdatePopup.Text"},
                                                           {*buttonText, "ForcedUpdatePopup.Download"}};
    for (const auto& [element, key] : texts) {
        std::string text = Language::Get(key, "Predefined");
        // If characters are missing, the text comes from a second key, such as
        // "ForcedUpdatePopup.Title.Default".
        if (!titleText->HasCharacters(text)) text = Language::Get(key + ".Default", "Predefined");
        element.SetText(text);
    }
}

void RecommendedUpdateDialog::OnDownloadButtonClick() {
    AppUtils::OpenLinkInNewTab(OutsideAddresses::PageOf(&OutsideAddresses::storePage));
}
