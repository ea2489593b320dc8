/*
 * Declares the client of the help desk, along with the names and folders that the support code
 * shares. Each method returns a request typed by the answer it expects, so the caller gets parsed
 * records. Most posts run through Ask, which joins an address and a record.
 */
#pragma once
#include "sdk/support/support_records.h"

namespace QuillonSDK {

namespace SupportConstants {
// LOG_TYPE marks the requests' log lines as well as those of CacheUtility.
inline constexpr const char *SUPPORT_VERSION = "1.0.5", *LOG_TYPE = "SUPPORT", *SUPPORT_SHEET = "support";
std::string SupportCacheFolder();      // for answers that the device keeps
std::string SupportImageCacheFolder(); // and their pictures
std::string GetUserAgentString();
} // namespace SupportConstants

// What the help desk is asked. Each request is built unsent.
class SupportServer : public Watched {
public:
    SupportServer(std::string baseUrl, std::string appId, const std::string& token);
    template <class T> using Request = Shared<IServerRequest<T>>;
    using Anything = engine::JsonValue;

    Request<Faq> Init() const;
    Request<std::vector<Topic>> LoadFaq(const std::string& url) const;
    Request<Anything> LikeQuestion(const std::string& faqId) const;
    Request<Anything> DislikeQuestion(const std::string& faqId) const;
    Request<Anything> ViewQuestion(const std::string& faqId) const;
    Request<std::vector<Ticket>> GetTickets() const;
    Request<std::vector<Message>> GetMessages(const std::string& ticketId) const;
    Request<Ticket> CreateTicket(const TicketData& data) const;
    Request<Anything> SendMessage(const std::string& ticketId, const std::string& message, MessageType type) const;
    Request<Anything> RateTicket(const std::string& ticketId, uint8_t rating) const;
    Request<Anything> ReadTicket(const std::string& ticketId) const;

private:
    // T, the answer's type, has to be named by the caller, while Post follows from the record. The
    // record is taken by value and moved on, so temporaries are fine.
    template <class T, class Post> Request<T> Ask(const char* method, Post record) const {
        return requestFactory.CreatePostRequest<T>(AddressOf(method), std::move(record));
    }
    std::string AddressOf(const char* method) const;

    const std::string baseUrl, appId;
    const ServerRequestFactory requestFactory;
};

} // namespace QuillonSDK
