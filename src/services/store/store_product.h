#pragma once
#include <string>

// What the store knows of one thing that it sells, and of its last purchase.
struct StoreProduct {
    std::string id;              // under which the game has registered it
    std::string storeSpecificId; // the store's own
    double localizedPrice = 0;   // in the player's currency
    std::string isoCurrencyCode;
    std::string transactionId, receipt;
    std::string payload; // what the game gave along when it asked for the purchase
    bool availableToPurchase = true;
};

// What a receipt says of a purchase. The store signs the first of them.
struct StoreReceipt {
    std::string purchase, signature;
    std::string orderId; // a test purchase has none

    // Both throw engine::FormatError when it isn't one.
    static StoreReceipt Read(const std::string& receipt);
    static std::string OrderOf(const std::string& purchase);
    static std::string Write(const std::string& orderId);
};
