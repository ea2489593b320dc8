#pragma once
#include "economy/claims/claim.h"
#include "economy/products/products_pack.h"

class ParcelClaim;
struct GiftsResponseData;

// What may travel between players, each thing by a number of its own, which is its source's productId.
class RequestsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<RequestsSettings>& c);
    const Ref<Products::ProductsPack>& DefaultPack() const { return defaultPack; }
    const std::vector<Products::Product>& DefaultProducts() const; // that pack's
    const Products::Product* GetRequestProductById(int id) const;  // or null

private:
    Ref<Products::ProductsPack> defaultPack;
};

// Something that lies for the player at Finch's counter.
class RequestInfo : public Watched {
public:
    Products::Product product; // given or asked for; a letter has none
    virtual void Remove() = 0;
};

// What somebody else has sent.
class ServerRequestInfo : public RequestInfo {
public:
    int user = 0; // the sender
    std::string name, fbid;
    int aid = 0, count = 0, productId = 0;
    bool isRequest = false; // he asks for it, and doesn't give it
    int64_t date = 0;

    // A gift is the player's once the server says so, whenever the game ends (ParcelClaim); answering a request sends
    // the thing back. Then it lies there no more. "No" if it didn't by now; after a silence it comes by itself, and the
    // callback hears of that, too.
    void Accept(Action<Claim::Answer> callback);
    void Remove() override;
    virtual std::string Message() const { return {}; } // as it came
    bool Is(const GiftsResponseData& parcel) const;

private:
    bool IsMine(const ParcelClaim& open) const;
    std::weak_ptr<ParcelClaim> claim;
};

// A few words. They hold nothing.
class ServerLetterInfo : public ServerRequestInfo {
public:
    struct BaseLetterInfo {
        static void Describe(ClassInfo<BaseLetterInfo>& c) { FIELDS(c, text, args, isLetter); }
        std::string text; // with places for `args`
        std::vector<std::string> args;
        bool isLetter = false; // as typed, after one character; else "Sheet&Key" of one of our texts
    };
    BaseLetterInfo info;
    std::string message;

    static BaseLetterInfo Read(const std::string& message); // one that can't be read is shown as it is
    std::string GetText() const;                            // for the player's language
    std::string Message() const override { return message; }
};

// A pack that waits until the player takes it.
class PackRequestInfo : public RequestInfo {
public:
    explicit PackRequestInfo(Products::Product pack) { product = std::move(pack); }
    void Remove() override;
};
