/*
 * Plays the store's payment window for the RehearsalStore. SetUp hooks Ask and ShowOutcome into
 * it; Ask builds a sheet and keeps the store's callback, Accept or Decline answers it, and after a
 * "yes" the store returns through ShowOutcome with the result and a fresh callback for another
 * try. The static current leads that second call to the open sheet. While the scene is Thinking
 * the callback has been used up, so input is ignored.
 */
#include "shop/purchases/store_sheet.h"

#include "data/language/language.h"
#include "economy/flights/flight_space.h"
#include "engine/animation/clip_player.h"
#include "engine/assets/asset_store.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shop/offers/crate_view.h"
#include "shop/purchases/iap_controller.h"
#include "story/dialogues/half_figure.h"
#include "ui/windows/ui_main_controller.h"

static std::string StoreWords(std::string_view key) {
    return Language::Get("Store." + std::string(key), "SpecialOffers");
}

void StoreSheet::Describe(ClassInfo<StoreSheet>& c) {
    c.Base<Component>();
    FIELDS(c, theatre, crate, titleText, pauseText, rehearsal, purseText, purseHint, words, lastWords, priceText);
    FIELDS(c, pause, sign, price, acceptButton, declineButton, waiting, who, purse, emptyPurse);
    METHODS(c, Accept, Decline);
}

void StoreSheet::SetUp() {
    RehearsalStore::ask = &StoreSheet::Ask;
    RehearsalStore::show = &StoreSheet::ShowOutcome;
}

// ---- The question

void StoreSheet::Ask(const StoreProduct& product, Action<bool> taken) {
    const auto layout = engine::AssetStore::Get<engine::Layout>("uibundle", "shop/store_sheet");
    const Ref<SceneObject> object = layout ? layout->Make() : Ref<SceneObject>();
    // With no sheet to show, the answer is "no" at once, so that the store isn't left waiting for
    // one.
    if (!object) return taken(false);
    // A change of scene would otherwise take the sheet away with the question still unanswered.
    object->KeepAcrossScenes();
    current = object->Get<StoreSheet>();
    current->answer = std::move(taken);
    current->Open(product);
}

void StoreSheet::Open(const StoreProduct& product) {
    gameWaits.Begin();
    const auto sold = IapController::Instance()->GetProduct(product.id);
    // For a product that the controller doesn't know, title, crate and price stay as the layout
    // has them; the purse is filled in either way.
    if (sold) {
        titleText->SetText(Language::Get(sold->Key() + ".Title", "SpecialOffers"));
        crate->Show(sold->Contents());
        priceText->SetText(PriceText(*sold));
    }
    ShowPurse();
}

static std::string PlayMoney(int cents) {
    // Two digits for the cents keep the zero: 405 gives "4.05", not "4.5".
    return PriceText(engine::Format("{0}.{1:00}", cents / 100, cents % 100), RehearsalStore::PlayMoney);
}

void StoreSheet::ShowPurse() {
    purseText->SetText(engine::Format(StoreWords("Purse"), PlayMoney(RehearsalStore::Instance()->MoneyLeft())));
    purseHint->SetText(StoreWords("FullAgain"));
}

void StoreSheet::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::Back) && scene != Scene::Thinking) Decline();
}

void StoreSheet::Accept() {
    if (scene == Scene::Thinking) return;
    // After a "no" of the purse there is nothing more to take.
    if (scene == Scene::Answer && !declineButton->IsActiveSelf()) return End(false);
    // Has to come before the answer, since the store may call ShowOutcome from within it. The
    // other way round, the curtains would shut over the outcome.
    Think();
    Answer(true);
}

void StoreSheet::Decline() {
    if (scene != Scene::Thinking) End(false);
}

// Empties the member before the call, because the call may lead to ShowOutcome, which stores the
// next callback there. Clearing it afterwards would lose that one.
void StoreSheet::Answer(bool yes) { std::exchange(answer, {})(yes); }

void StoreSheet::End(bool yes) {
    // Let go before the answer, so that whatever the callback starts doesn't find a sheet that is
    // going away. The check spares a newer sheet that has taken the place.
    if (current == this) current = nullptr;
    Object().Destroy();
    Answer(yes);
}

// ---- The scenery is changed

void StoreSheet::Think() {
    scene = Scene::Thinking;
    theatre->Play("curtains_shut");
    for (const Ref<SceneObject>& part : {acceptButton, declineButton}) part->SetActive(false);
    waiting->SetActive(true);
    pause->SetActive(true);
    pauseText->SetText(StoreWords("Wait"));
}

void StoreSheet::ShowOutcome(RehearsalStore::Outcome outcome, Action<bool> again) {
    // The sheet may be gone by now, and then nobody can ask for another try.
    if (!current) return again(false);
    StoreSheet& sheet = *current;
    sheet.answer = std::move(again);
    if (outcome == RehearsalStore::Outcome::Paid) {
        FlightSpace::Sound("till");
        // The "no" here only means that no further try is wanted; the payment itself went through.
        return sheet.End(false);
    }

    sheet.scene = Scene::Answer;
    // Whatever is neither Paid nor TooDear counts as stuck and may be tried again.
    const bool tooDear = outcome == RehearsalStore::Outcome::TooDear;
    const std::string left = PlayMoney(RehearsalStore::Instance()->MoneyLeft());
    sheet.waiting->SetActive(false);
    sheet.acceptButton->SetActive(true);
    // Accept reads this button's state: while it is hidden, the accept button just closes the
    // sheet.
    sheet.declineButton->SetActive(!tooDear);
    sheet.price->SetActive(false);
    sheet.pause->SetActive(!tooDear);
    sheet.sign->SetActive(tooDear);
    sheet.theatre->Play(tooDear ? "curtains_open" : "curtains_stuck");
    sheet.who->SetLook(tooDear ? "Juniper worry" : "Juniper surprise");
    sheet.words->Object().SetActive(false);
    sheet.lastWords->Object().SetActive(true);
    sheet.lastWords->SetText(StoreWords(tooDear ? "NeverMind" : "OnceMore"));
    if (tooDear) {
        sheet.purse->SetSprite(sheet.emptyPurse);
        sheet.rehearsal->SetText(StoreWords("TooDear"));
        sheet.purseText->SetText(engine::Format(StoreWords("Moth"), left));
    } else {
        sheet.pauseText->SetText(StoreWords("Stuck"));
        sheet.purseText->SetText(StoreWords("NothingTaken"));
        sheet.purseHint->SetText(engine::Format(StoreWords("StillThere"), left));
    }
}
