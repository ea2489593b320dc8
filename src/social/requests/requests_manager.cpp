/*
 * Keeps the list of everything that waits for the player and raises the count after each addition
 * or removal. Packs are also noted in RequestsToSave, a separate list that has to be kept in step.
 * Whether a letter is unread follows from one saved time mark, not from a flag on each letter.
 */
#include "social/requests/requests_manager.h"

#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/player/strings_block.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"

const Ref<RequestsSettings>& RequestsManager::Settings() {
    // Loaded on first use; while the result is null, the next call tries again.
    if (!settings)
        settings =
            AssetBundlesLoader::Instance()->GetBundleAssetByName<RequestsSettings>("settings", "RequestsSettings");
    return settings;
}

const Products::Product* RequestsManager::GetRequestProductById(int id) {
    return Settings() ? Settings()->GetRequestProductById(id) : nullptr;
}

static constexpr const char* LettersRead = "LettersRead"; // until when, in seconds

// Turns milliseconds into a whole second past the letter's date: 1500 gives 2. The added one keeps
// 0 free to mean "not a letter".
static int SentAt(const Shared<RequestInfo>& request) {
    const auto* const letter = dynamic_cast<const ServerLetterInfo*>(request.get());
    return letter ? int(letter->date / 1000) + 1 : 0;
}

int RequestsManager::CountUnread() const {
    const int read = Save()->SavesData()->sb->GetValueByKey(LettersRead);
    // Gifts, requests and packs count as long as they lie there. With a mark of 2, a letter dated
    // 1500 is read and one dated 2500, which gives 3, is not.
    return int(
        std::ranges::count_if(Requests, [read](const auto& one) { return SentAt(one) == 0 || SentAt(one) > read; }));
}

void RequestsManager::ReadLetters() {
    int last = 0;
    for (const Shared<RequestInfo>& request : Requests) last = std::max(last, SentAt(request));
    // The mark only moves forward; without a newer letter nothing is saved or announced.
    if (last <= Save()->SavesData()->sb->GetValueByKey(LettersRead)) return;
    Save()->SavesData()->sb->SetKeyValuePair(LettersRead, last);
    Save()->SaveAll(false);
    RequestsCountNotify();
}

void RequestsManager::AddRequests(const RequestList& list) {
    Requests.insert(Requests.end(), list.begin(), list.end());
    RequestsCountNotify();
}

void RequestsManager::RemoveRequest(const RequestInfo* request) {
    if (!request) return;
    std::erase_if(Requests, [request](const Shared<RequestInfo>& one) { return one.get() == request; });
    RequestsCountNotify();
}

void RequestsManager::RemoveRequests(const RequestList& list) {
    std::erase_if(Requests, [&list](const Shared<RequestInfo>& one) { return std::ranges::count(list, one) > 0; });
    RequestsCountNotify();
}

void RequestsManager::AddPackRequest(const Products::Product& product) {
    if (!product.source) return;
    // The source is checked first because this message reads its id.
    if (!product.ParentProductsPack) return Log::Error(product.source->Id() + " product.ParentProductsPack are null");
    RequestsToSave.push_back({0, product.ParentProductsPack->Key(), product.source->Id()});
    Requests.push_back(MakeShared<PackRequestInfo>(product));
    RequestsCountNotify();
}

void RequestsManager::FillRequests(std::vector<SRequest> list) {
    // Only the first call counts. It replaces the whole list, so it has to come before
    // AddPackRequest, and it neither fills Requests nor raises the count.
    if (!std::exchange(isFilled, true)) RequestsToSave = std::move(list);
}
