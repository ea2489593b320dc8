#pragma once
#include "sdk/requests/server_request.h"

// What goes to the help desk and comes from there. Texts of players are no log's business.
namespace QuillonSDK {

// All of them are numbers on the wire.
enum class TicketStatus { New = 1, Open, Pending, OnHold, Reassignment, Solved, Rejected, Closed };
enum class TicketType { Unknown, Purchases, TechnicalIssues, Gameplay, Update, Other }; // what a letter is about
enum class MessageRole { User = 1, Suppport, Bot, System };
enum class MessageType {
    Message = 1,
    InstantReplay,
    Rating,
    Merge,
    Assign,
    Reassign,
    Rules,
    ReOpen,
    GameServerUpdate,
    Status
};
enum class ArticleType { Text, Title, Image, List };
enum class ListType { Dash, Number };

// ---- Answers that are there already

struct FaqAddress {
    std::string url;
    int modified = 0; // a stamp that grows with each change
    static void Describe(ClassInfo<FaqAddress>& c) { FIELDS(c, url, modified); }
};
struct Faq {
    FaqAddress faq;
    bool cache = false; // whether the device shall keep them
    int tickets = 0;    // letters that this player has written
    static void Describe(ClassInfo<Faq>& c) { FIELDS(c, faq, cache, tickets); }
};

struct Article {
    ArticleType type = ArticleType::Text;
    std::string text;
    std::vector<std::string> list, images;
    ListType listType = ListType::Dash;
    static void Describe(ClassInfo<Article>& c) { FIELDS(c, type, text, list, images, listType); }
};
struct Question {
    std::string id, title, keywords;
    std::vector<Article> article;
    static void Describe(ClassInfo<Question>& c) { FIELDS(c, id, title, keywords, article); }

    std::string TopicTitle;
    std::optional<bool> IsHelpful; // as the player said in this run
};
struct Topic {
    std::string title;
    std::vector<Shared<Question>> questions;
    static void Describe(ClassInfo<Topic>& c) { FIELDS(c, title, questions); }

    std::string Id; // its place in the list
};

// ---- Letters

struct Ticket {
    std::string id;
    int issue = 0;        // the number that the player sees
    uint64_t updated = 0; // milliseconds since 1970
    std::string subject, lastMessage;
    int unread = 0;
    TicketStatus status = TicketStatus::New;
    std::optional<int> rating;
    static void Describe(ClassInfo<Ticket>& c) {
        FIELDS(c, id, issue, updated);
        c.Field("subject", &Ticket::subject).As<engine::Secret>();
        c.Field("lastMessage", &Ticket::lastMessage).Key("lastmessage").As<engine::Secret>();
        FIELDS(c, unread, status, rating);
    }
};

struct Message {
    std::string id, name;
    uint64_t time = 0; // milliseconds since 1970
    std::string text;
    MessageRole role = MessageRole::System;
    MessageType type = MessageType::Message;
    std::string agentPhoto; // an address
    static void Describe(ClassInfo<Message>& c) {
        FIELDS(c, id);
        c.Field("name", &Message::name).As<engine::Secret>();
        FIELDS(c, time);
        c.Field("text", &Message::text).As<engine::Secret>();
        FIELDS(c, role, type, agentPhoto);
    }
};

// What the player has filled in.
struct TicketData {
    std::string faqId; // the answer that didn't help, if he comes from one
    TicketType type = TicketType::Unknown;
    std::string name, subject, email, message;
};

} // namespace QuillonSDK
