/*
 * Turns each question to the help desk into a request. Most methods pack their arguments into a
 * small record, whose Describe gives the wire's keys, and join it with an address made of base,
 * method and app id. Init and LoadFaq differ: the first names the app in its body, the second gets
 * a whole address from its caller. One factory builds all the requests, so they share the same
 * headers and log type.
 */
#include "sdk/support/support_server.h"

#include "engine/files/files.h"
#include "engine/text/format.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/support/support_meta_data.h"

namespace QuillonSDK {

std::string SupportConstants::SupportCacheFolder() { return engine::Files::DataFolder() + "/Support"; }
// Lies inside the folder of the answers, so whoever deletes that one deletes the pictures too.
std::string SupportConstants::SupportImageCacheFolder() { return SupportCacheFolder() + "/Images"; }
std::string SupportConstants::GetUserAgentString() {
    return ServerUtils::GetDefaultUserAgentString() + engine::Format(" Support/{0}", SUPPORT_VERSION);
}

namespace {

// These go out as plain numbers, so changing a value changes what the desk understands. Init
// leaves the platform at the default, PlatformPC.
enum : int { PlatformAndroid = 1, PlatformIOS = 2, PlatformWeb = 3, PlatformPC = 4 };

struct SupportInitRequest {
    std::string appId;
    int platform = PlatformPC;
    // Evaluated anew for each record: the moment when Init builds the request, not when it is
    // sent.
    int timestamp = int(Clock::CalendarNow());
    std::string language;
    static void Describe(ClassInfo<SupportInitRequest>& c) {
        c.Field("app_id", &SupportInitRequest::appId);
        FIELDS(c, platform, timestamp, language);
    }
};

struct FaqIdRequest {
    std::string id;
    static void Describe(ClassInfo<FaqIdRequest>& c) { c.Field("faq_id", &FaqIdRequest::id); }
};

struct TicketIdRequest {
    std::string id;
    static void Describe(ClassInfo<TicketIdRequest>& c) { c.Field("ticket_id", &TicketIdRequest::id); }
};

struct TicketRequest {
    std::string name, faqId;
    TicketType type = TicketType::Unknown;
    std::string subject, email, message;
    SupportMetaData metadata;
    static void Describe(ClassInfo<TicketRequest>& c) {
        using engine::Secret;
        // Secret marks the player's own words and the details of his device, which no log may
        // show. A new field of that kind needs the mark as well.
        c.Field("name", &TicketRequest::name).As<Secret>();
        c.Field("faq_id", &TicketRequest::faqId);
        c.Field("type", &TicketRequest::type);
        c.Field("subject", &TicketRequest::subject).As<Secret>();
        c.Field("email", &TicketRequest::email).As<Secret>();
        c.Field("message", &TicketRequest::message).As<Secret>();
        c.Field("metadata", &TicketRequest::metadata).As<Secret>();
    }
};

struct MessageRequest {
    std::string ticketId, message;
    MessageType type = MessageType::Message;
    static void Describe(ClassInfo<MessageRequest>& c) {
        c.Field("ticket_id", &MessageRequest::ticketId);
        c.Field("message", &MessageRequest::message).As<engine::Secret>();
        c.Field("type", &MessageRequest::type);
    }
};

struct TicketRateRequest {
    std::string ticketId;
    // No range is checked here or in RateTicket, so the caller must pass a rating that the desk
    // accepts.
    uint8_t rating = 0;
    static void Describe(ClassInfo<TicketRateRequest>& c) {
        c.Field("ticket_id", &TicketRateRequest::ticketId);
        c.Field("rating", &TicketRateRequest::rating);
    }
};

} // namespace

// The headers are put together once and stay as they are, so a changed token takes a new object.
// With an empty token the Authorization header still goes out, with nothing after "Token ".
SupportServer::SupportServer(std::string baseUrl, std::string appId, const std::string& token)
    : baseUrl(std::move(baseUrl)),
      appId(std::move(appId)), requestFactory{{{"User-Agent", SupportConstants::GetUserAgentString()},
                                               {"Authorization", "Token " + token}},
                                              SupportConstants::LOG_TYPE} {}

// With a base ending in "api/v2" and the app id 7, "ticket.list" gives
// "api/v2/ticket.list?app_id=7" at its end. Nothing is escaped, so both parts must be fit for an
// address as they are.
std::string SupportServer::AddressOf(const char* method) const {
    return engine::Format("{0}/{1}?app_id={2}", baseUrl, method, appId);
}

// A return type stands before the class's scope is entered, where the short name Request isn't
// known yet.
template <class T> using DeskRequest = SupportServer::Request<T>;

DeskRequest<Faq> SupportServer::Init() const {
    const std::string language = CoreSDK::GetLanguage();
    SupportInitRequest request{.appId = appId,
                               .language = language.empty() ? LocalizationManager::LanguageCode() : language};
    return requestFactory.CreatePostRequest<Faq>(baseUrl + "/support.init", std::move(request));
}

// The address is used as it stands, without base or app id. The answer to Init brings such an
// address in faq.url.
DeskRequest<std::vector<Topic>> SupportServer::LoadFaq(const std::string& url) const {
    return requestFactory.CreateGetRequest<std::vector<Topic>>(url);
}

DeskRequest<SupportServer::Anything> SupportServer::LikeQuestion(const std::string& faqId) const {
    return Ask<Anything>("faq.like", FaqIdRequest{faqId});
}
DeskRequest<SupportServer::Anything> SupportServer::DislikeQuestion(const std::string& faqId) const {
    return Ask<Anything>("faq.dislike", FaqIdRequest{faqId});
}
DeskRequest<SupportServer::Anything> SupportServer::ViewQuestion(const std::string& faqId) const {
    return Ask<Anything>("faq.view", FaqIdRequest{faqId});
}

DeskRequest<std::vector<Ticket>> SupportServer::GetTickets() const {
    // Nothing but the app id and the token in the headers tells the desk whose letters are meant.
    return requestFactory.CreateGetRequest<std::vector<Ticket>>(AddressOf("ticket.list"));
}
DeskRequest<std::vector<Message>> SupportServer::GetMessages(const std::string& ticketId) const {
    return Ask<std::vector<Message>>("ticket.messages", TicketIdRequest{ticketId});
}
DeskRequest<Ticket> SupportServer::CreateTicket(const TicketData& data) const {
    // The list leaves out metadata, whose own constructor then reads the device at this moment.
    // The names must keep the order of the fields in TicketRequest, or it won't compile.
    return Ask<Ticket>("ticket.create", TicketRequest{.name = data.name,
                                                      .faqId = data.faqId,
                                                      .type = data.type,
                                                      .subject = data.subject,
                                                      .email = data.email,
                                                      .message = data.message});
}
DeskRequest<SupportServer::Anything> SupportServer::SendMessage(const std::string& ticketId, const std::string& message,
                                                                MessageType type) const {
    // Filled by position: ticketId and message are both strings, so swapping them would still
    // compile.
    return Ask<Anything>("ticket.post", MessageRequest{ticketId, message, type});
}
DeskRequest<SupportServer::Anything> SupportServer::RateTicket(const std::string& ticketId, uint8_t rating) const {
    return Ask<Anything>("ticket.rate", TicketRateRequest{ticketId, rating});
}
DeskRequest<SupportServer::Anything> SupportServer::ReadTicket(const std::string& ticketId) const {
    return Ask<Anything>("ticket.read", TicketIdRequest{ticketId});
}

} // namespace QuillonSDK
