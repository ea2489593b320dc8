/*
 * Fills small windows with what they are opened with, and passes on the few taps they take.
 * Parameters are read by position after the base's OnOpen has run, so whoever opens a window must
 * pass them in the order its OnOpen expects.
 */
#include "journal/windows/notices.h"

#include "analytics/analytics_controller.h"
#include "core/audio/place_music.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/input/input.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "journal/windows/reset_first_progress_info_data.h"

void NotEnoughKeysDialog::Describe(ClassInfo<NotEnoughKeysDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, ButtonContinueAction, ButtonCloseAction);
}

void NotEnoughKeysDialog::ButtonContinueAction() {
    // This window goes before the next one is asked for.
    Close();
    Game()->ShowHOEnterWindow();
}

void NotEnoughKeysDialog::ButtonCloseAction() { Close(); }

// ---- A chest's prize

void UnlockConditionHintDialog::ChestHintArtReferences::Describe(ClassInfo<ChestHintArtReferences>& c) {
    FIELDS(c, chestType, chest);
}

void UnlockConditionHintDialog::Describe(ClassInfo<UnlockConditionHintDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, chestArtArr, tournamentsText, chestText, prizeText, chestImage, prizeImage);
}

void UnlockConditionHintDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    tournamentsText->SetText(Language::Get("ChestCondition.TournamentPart", "Collections"));
    prizeText->SetText(Language::Get("ChestCondition.PrizeKey", "Collections"));
    chestText->SetText(param.Or(0, std::string()));
    prizeImage->SetSprite(param.Object<engine::Sprite>(1));
    // An absent type counts as Bronze. If no entry has the type, the image keeps the sprite it
    // had; if several do, the last one wins.
    for (const ChestHintArtReferences& art : chestArtArr)
        if (art.chestType == param.Or(2, ChestType::Bronze)) chestImage->SetSprite(art.chest);
}

// ---- The end

void EndofContentDialog::TrackWindowOpen() {
    BaseDialog::TrackWindowOpen();
    auto record = AnalyticsUtils::Common<DTOEventAvailable>();
    record.name = "CoinsMode";
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::EventAvailable, record);
}

void TheEndDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    MusicFader::PlayJingle("music_box");
}

// ---- Closed

void ComingSoonDialog::Describe(ClassInfo<ComingSoonDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, windowBase);
}

void ComingSoonDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const SceneObject* button = param.Object<SceneObject>(0);
    // Without an object the bubble stays where it is, and an offset is ignored too.
    if (!button) return;
    windowBase->SetPosition(button->Position());
    // The offset is added in the parent's space, after the world position is set; the other way
    // round, SetPosition would overwrite it.
    windowBase->SetLocalPosition(windowBase->LocalPosition() + param.Or(1, Vector3()));
}

void ComingSoonDialog::OnFrame() {
    if (IsOpened() && engine::Input::Pressed()) Close();
}

// ---- A fresh start

void ResetFirstLocationProgressDialog::Describe(ClassInfo<ResetFirstLocationProgressDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, keyObj, coinsObj, keysCount, coinsCount);
}

void ResetFirstLocationProgressDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const auto back = param.Or(0, ResetFirstProgressInfoData());
    // A count of 0 hides its object, so 3 keys and 0 coins show the keys alone.
    keyObj->SetActive(back.keysCount > 0);
    keysCount->SetText("+" + engine::AmountText(back.keysCount));
    coinsObj->SetActive(back.coinsCount > 0);
    coinsCount->SetText("+" + engine::AmountText(back.coinsCount));
}
