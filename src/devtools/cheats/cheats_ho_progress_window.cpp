/*
 * Shows and edits the saved attempt, keys, stars and mode of one hidden object room. OnOpen fills
 * both lists and shows the first room; ShowRoom fetches the record of the chosen room and keeps it
 * in room; Apply writes the fields back into that same record. So a room must have been shown
 * before Apply can run.
 */
#include "devtools/cheats/cheats_ho_progress_window.h"

#include "core/game/game_controller.h"
#include "engine/text/number.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/ho_mode_type.h"

void CheatsHOProgressWindow::Describe(ClassInfo<CheatsHOProgressWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, HODropdown, HOModesDropdown, HOAttempt, HOKeys, Stars);
    METHODS(c, Apply);
}

void CheatsHOProgressWindow::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // A reference to the controller's own pointer, so a provider made here stays in place for the
    // rest of the game.
    Shared<IHOSelectorProvider>& provider = Game()->HOSelectorController()->CurrentProvider;
    if (!provider) provider = MakeShared<DefaultProvider>(1);
    std::vector<std::string> rooms, modes;
    for (const Ref<HOEnterSO>& each : HOEnter().HOEnterContainer()->enters) rooms.push_back(each->Name());
    for (const auto& [name, mode] : engine::TypeOf<HOModeType>().names().All()) modes.push_back(name);
    HOModesDropdown->SetOptions(std::move(modes));
    HODropdown->SetOptions(std::move(rooms));
    HODropdown->SetValueQuietly(0);
    HODropdown->onChange.Add(this, &CheatsHOProgressWindow::ShowRoom);
    // The quiet set above tells no listener, so the first room is shown by hand.
    ShowRoom(0);
}

void CheatsHOProgressWindow::ShowRoom(int index) {
    // The index counts in enters, the order in which OnOpen listed the names.
    const int id = HOEnter().HOEnterContainer()->enters.at(size_t(index))->id;
    const Shared<IHOSelectorProvider>& provider = Game()->HOSelectorController()->CurrentProvider;
    if (const auto ordinary = provider.As<DefaultProvider>()) ordinary->UpdateProvider(id);
    room = provider->UniversalSaveData()->GetHOEnterData(id);
    HOAttempt->SetText(std::to_string(room->attempt));
    HOKeys->SetText(std::to_string(room->keysEarnedCount));
    Stars->SetText(std::to_string(room->starsEarned));
    // A negative mode is shown as the first entry: -1 becomes 0, and Apply then stores 0.
    HOModesDropdown->SetValueQuietly(std::max(room->hoSelectorSaveData->hoMode, 0));
}

void CheatsHOProgressWindow::Apply() {
    int attempt = 0, keys = 0, stars = 0;
    // All three are parsed before anything is written, so one bad field leaves the record as it
    // was.
    if (!engine::ParseNumber(HOAttempt->GetText(), attempt) || !engine::ParseNumber(HOKeys->GetText(), keys) ||
        !engine::ParseNumber(Stars->GetText(), stars))
        return;
    room->attempt = attempt;
    room->keysEarnedCount = keys;
    room->starsEarned = stars;
    room->hoSelectorSaveData->hoMode = HOModesDropdown->Value();
}
