#include "services/social_network/fence_sheet.h"

#include "engine/assets/asset_store.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "engine/text/pieces.h"

void FenceSheet::Describe(ClassInfo<FenceSheet>& c) {
    c.Base<Component>();
    FIELDS(c, title, hint, foundText, nameField, found, yesButton, noButton);
    METHODS(c, OnYes, OnNo);
}

void FenceSheet::Show(const SocialNetwork::Question& question, Action<const Answer&> answer) {
    const auto layout = engine::AssetStore::GetBuiltIn<engine::Layout>("system/FenceSheet");
    const Ref<SceneObject> object = layout ? layout->Make() : Ref<SceneObject>();
    if (!object) {
        Log::Error("there is no sheet for the social network");
        return answer({});
    }
    object->KeepAcrossScenes();
    const Ref<FenceSheet> sheet = object->Get<FenceSheet>();
    sheet->title->SetText(question.title);
    sheet->hint->SetText(question.hint);
    sheet->foundText->SetText(question.found);
    sheet->yesButton->SetText(question.yes);
    sheet->noButton->SetText(question.no);
    sheet->nameField->characterLimit = 20;
    sheet->nameField->SetTextQuietly(sheet->given = question.name);
    sheet->answer = std::move(answer);
    sheet->backKey = engine::Input::sheets.Take();
}

void FenceSheet::OnFrame() {
    if (engine::Input::LeavesSheet()) OnNo();
}

void FenceSheet::Close(bool yes) {
    const Action<const Answer&> once = std::exchange(answer, {});
    const std::string typed(engine::Trim(nameField->GetText()));
    const Answer said{yes, found->IsOn(), typed.empty() ? given : typed};
    Object().Destroy();
    once(said);
}
