/*
 * Turns request bodies into bytes and replies back into records, as JSON or as MessagePack. Both
 * formats share ReadReply, which takes an abstract token reader, so the envelope is understood the
 * same way in either; only the record style differs. A malformed reply ends in a FormatError for
 * the caller to handle.
 */
#include "network/api/content_types.h"

#include "engine/formats/json.h"
#include "engine/formats/message_pack.h"

using engine::RecordStyle;
using engine::Token;

// Keys may come in any order and unknown ones are skipped, so the server can add fields. A field
// that is absent leaves its target untouched.
static void ReadReply(engine::TokenReader& in, RecordStyle style, ResponseEnvelope& envelope, const engine::Type& type,
                      void* data) {
    if (in.Next() != Token::Map) in.Fail("expected a map");
    while (in.Next() != Token::MapEnd) {
        const std::string name(in.Text());
        in.Next();
        const auto read = [&](const engine::Type& itsType, void* value) { ReadValue(in, itsType, value, style); };
        if (name == "data")
            read(type, data);
        else if (name == "status")
            read(engine::TypeOf<std::string>(), &envelope.status);
        else if (name == "message")
            read(engine::TypeOf<std::string>(), &envelope.message);
        else if (name == "code")
            read(engine::TypeOf<int>(), &envelope.code);
        else
            in.Skip();
    }
    // Anything after the end of the map makes the whole reply invalid.
    in.RequireEnd();
}

std::string JsonContentType::GetBytes(const engine::Type& type, const void* postData) const {
    if (!postData) return "{}";
    if (type.kind == engine::Kind::Text) return *static_cast<const std::string*>(postData);
    return engine::WriteJson(type, postData, RecordStyle::Json);
}

void JsonContentType::GetResponse(const std::string& reply, ResponseEnvelope& envelope, const engine::Type& type,
                                  void* data) const {
    engine::JsonReader reader(reply);
    ReadReply(reader, RecordStyle::Json, envelope, type, data);
}

// No body still yields a MessagePack nil, not an empty text.
std::string MsgPackContentType::GetBytes(const engine::Type& type, const void* postData) const {
    std::string bytes;
    if (postData)
        engine::WriteMessagePack(bytes, type, postData);
    else
        engine::MessagePackWriter(bytes).Null();
    return bytes;
}

void MsgPackContentType::GetResponse(const std::string& reply, ResponseEnvelope& envelope, const engine::Type& type,
                                     void* data) const {
    engine::MessagePackReader reader(reply);
    ReadReply(reader, RecordStyle::Save, envelope, type, data);
}
