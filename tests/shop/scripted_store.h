#pragma once

#include "platform/store.h"

namespace kestrova::platform {

/// A store controlled by the test.
struct ScriptedStore : IStore {
    void Initialize(const std::vector<StoreOrder>& orders) override {
        ++TimesAsked;
        for (const StoreOrder& each : orders)
            Sold.push_back({.Id = each.ProductId,
                            .StoreId = each.ProductId,
                            .Title = each.Title + " (Kestrova)",
                            .Description = each.Title,
                            .Price = each.Price,
                            .Currency = "\u20BD"});
    }
    const std::vector<StoreProduct>& Products() const override { return Sold; }
    void Buy(const std::string& productId) override { Wanted.push_back(productId); }
    void Confirm(const StoreTransaction& transaction) override { Confirmed.push_back(transaction.Id); }
    void Restore() override {}

    void Charge(const std::string& productId, const std::string& id) {
        Charged.Raise({.ProductId = productId, .Id = id, .Receipt = R"({"Store":"Test"})"});
    }

    std::vector<StoreProduct> Sold;
    std::vector<std::string> Wanted, Confirmed;
    int TimesAsked = 0;  // how often the game has requested the products
};

}  // namespace kestrova::platform
