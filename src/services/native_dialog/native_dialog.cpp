#include "services/native_dialog/native_dialog.h"

#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "engine/text/regex.h"
#include "engine/web/door.h"

void NativeDialog::Describe(ClassInfo<NativeDialog>& c) {
    c.Base<Component>();
    FIELDS(c, title, body, first, second, other);
    METHODS(c, OnFirst, OnSecond, OnOther);
}

// Links as our texts mark them.
static std::string WithLinks(std::string_view text) {
    static const engine::Regex link("<a href='(.*?)'>(.*?)</a>");
    return link.Replace(text, "<color=#2a78ab><link=$1>$2</link></color>");
}

Ref<NativeDialog> NativeDialog::Show(const std::string& title, const std::string& body, const std::string& firstButton,
                                     const std::string& secondButton, Action<bool> answer) {
    const auto layout = engine::AssetStore::GetBuiltIn<engine::Layout>("system/NativeDialog");
    const Ref<SceneObject> object = layout ? layout->Make() : Ref<SceneObject>();
    if (!object) {
        Log::Error("there is no native dialog: " + title);
        return {};
    }
    object->KeepAcrossScenes();
    const Ref<NativeDialog> dialog = object->Get<NativeDialog>();
    dialog->title->SetText(title);
    dialog->body->SetText(WithLinks(body));
    dialog->first->SetText(firstButton);
    dialog->second->SetText(secondButton);
    dialog->answer = std::move(answer);
    dialog->backKey = engine::Input::sheets.Take();
    // The words don't come before their paper.
    object->SetActive(false);
    engine::Pictures paper;
    paper.AddShownBy(*object);
    paper.Prepare(Action<>(dialog.Get(), [object] { object->SetActive(true); }));
    return dialog;
}

void NativeDialog::Offer(const std::string& text, Action<> chosen) {
    other->SetText(text);
    other->Object().SetActive(true);
    otherChosen = std::move(chosen);
}

void NativeDialog::OnOther() {
    const Action<> once = std::exchange(otherChosen, {});
    answer = {};
    Object().Destroy();
    once();
}

void NativeDialog::OnPointerClick(engine::PointerEvent& e) {
    const std::string link = body->LinkAt(e.position);
    const bool isPage = link.starts_with("https://") || link.starts_with("http://");
    if (isPage && !engine::Web::LeadsIntoHouse(link)) engine::Device::OpenAddress(link);
}

void NativeDialog::Answer(bool first) {
    const Action<bool> once = std::exchange(answer, {});
    Object().Destroy();
    once(first);
}
