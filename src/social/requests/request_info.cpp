/*
 * Holds the behaviour of what waits at the counter: gifts, requests, letters and packs. Accept
 * leads a server parcel through a ParcelClaim and takes it off the RequestsManager's list once
 * there is a clear answer. Letters turn their raw message into readable text, and packs also clear
 * their saved record when they are removed.
 */
#include "social/requests/request_info.h"

#include "data/language/language.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "engine/text/unicode.h"
#include "network/features/gifts_game_server_interface.h"
#include "social/requests/parcel_claim.h"
#include "social/requests/requests_manager.h"

void RequestsSettings::Describe(ClassInfo<RequestsSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, defaultPack);
}

const std::vector<Products::Product>& RequestsSettings::DefaultProducts() const {
    // A static empty list, because the method returns a reference and there may be no pack to
    // refer to.
    static const std::vector<Products::Product> none;
    return defaultPack ? defaultPack->Products() : none;
}

// The result points into the pack's own list, so it lasts only while that list is unchanged. The
// search reads each product's source, which must be set.
const Products::Product* RequestsSettings::GetRequestProductById(int id) const {
    const auto found =
        std::ranges::find(DefaultProducts(), id, [](const Products::Product& one) { return one.source->ProductId(); });
    return found == DefaultProducts().end() ? nullptr : &*found;
}

// ---- From other players

void ServerRequestInfo::Accept(Action<Claim::Answer> callback) {
    // Somebody else may have been quicker: all were taken together, or it was taken on another device. Asked once more,
    // the server says yes, too.
    const auto& waiting = RequestsManager::Instance()->Requests;
    // Looked up by address, so a like parcel from the same sender doesn't stand in for this one.
    if (std::ranges::find(waiting, this, &Shared<RequestInfo>::get) == waiting.end())
        return callback(Claim::Answer::No);
    const auto wanted = MakeShared<ParcelClaim>(*this);
    const Shared<ParcelClaim> open = Claims::Find<ParcelClaim>(wanted->id);
    if (open && !IsMine(*open)) { // another parcel from the same sender comes first
        // The handler stays subscribed, but the shared flag lets it act on the first answer only.
        // After a Yes or No, Accept starts from the top, because the list may have changed
        // meanwhile.
        open->onAnswer.Add(this, [this, callback, waits = MakeShared<bool>(true)](Claim::Answer answer) {
            if (!std::exchange(*waits, false)) return;
            if (answer == Claim::Answer::Silence)
                callback(answer);
            else
                Accept(callback);
        });
        return;
    }
    const auto mine = Claims::Open(wanted).As<ParcelClaim>();
    claim = mine;
    // Without this a second tap would leave two handlers, and both would remove and call back.
    mine->onAnswer.RemoveAll(this); // whoever taps again after a silence
    mine->onAnswer.Add(this, [this, callback](Claim::Answer answer) {
        // Yes and No both end the parcel's stay; a silence keeps it in the list for another try.
        if (answer != Claim::Answer::Silence) Remove();
        callback(answer);
    });
}

// One that was opened before this session is for the oldest.
bool ServerRequestInfo::IsMine(const ParcelClaim& open) const {
    const auto opened = [&open](const Shared<RequestInfo>& one) {
        const auto* const request = dynamic_cast<const ServerRequestInfo*>(one.get());
        return request && request->claim.lock().get() == &open;
    };
    if (claim.lock().get() == &open) return true;
    // If a listed request holds this claim, it belongs to that one. If none does, the date
    // decides: a claim dated 300 goes to the request dated 300, while a like one dated 500 waits.
    return std::ranges::none_of(RequestsManager::Instance()->Requests, opened) && open.Date() == date;
}

bool ServerRequestInfo::Is(const GiftsResponseData& parcel) const {
    // The order must match Identity(). A tuple of values is needed, since std::tie can't bind the
    // temporary that Message() returns.
    return parcel.Identity() == std::tuple(user, productId, isRequest, date, Message());
}

void ServerRequestInfo::Remove() { RequestsManager::Instance()->RemoveRequest(this); }

// Unreadable JSON, or a letter with empty text, yields the whole message as text, without args and
// with isLetter false.
ServerLetterInfo::BaseLetterInfo ServerLetterInfo::Read(const std::string& message) {
    BaseLetterInfo letter;
    try {
        if (engine::FromJson(message, letter) && !letter.text.empty()) return letter;
    } catch (const engine::FormatError&) {
    }
    return {.text = message};
}

std::string ServerLetterInfo::GetText() const {
    std::string_view form = info.text;
    if (info.isLetter) {
        // Moves the view past the first character; an empty text has none to take.
        if (!form.empty()) engine::TakeCharacter(form);
    } else if (const size_t place = form.find('&'); place != form.npos) {
        // Split at the first '&': "Common&Hello" gives sheet "Common" and key "Hello". A pair that
        // Language doesn't know falls through and is shown as written.
        const std::string_view sheet = form.substr(0, place), key = form.substr(place + 1);
        if (Language::Has(key, sheet)) {
            std::vector<std::string> typed;
            // In one of our own texts only the args go through AsTyped; below, the finished text
            // does as a whole.
            for (const std::string& arg : info.args) typed.push_back(engine::AsTyped(arg));
            return engine::FormatWith(Language::Get(key, sheet),
                                      std::vector<engine::FormatValue>(typed.begin(), typed.end()));
        }
    }
    return engine::AsTyped(
        engine::FormatWith(form, std::vector<engine::FormatValue>(info.args.begin(), info.args.end())));
}

// ---- The player's own

void PackRequestInfo::Remove() {
    const auto& manager = RequestsManager::Instance();
    const std::string pack = product.ParentProductsPack->Key(), id = product.Source()->Id();
    const auto isIt = [&](const RequestsManager::SRequest& saved) { return saved.pack == pack && saved.prod == id; };
    const auto saved = std::ranges::find_if(manager->RequestsToSave, isIt);
    // Erases one record only, so if the same pack waits twice, the other stays saved.
    if (saved != manager->RequestsToSave.end()) manager->RequestsToSave.erase(saved);
    // Comes last: the list may hold the last reference to this object.
    manager->RemoveRequest(this);
}
