#include "analytics/analytic_systems.h"

#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

namespace kestrova::AnalyticLogger {

namespace {

/// The Payload of a receipt on Android: the purchase as JSON, and its signature.
struct PayloadAndroid {
    RECORD(PayloadAndroid)
    FIELD(std::string, Json)
    FIELD(std::string, Signature)
};
REGISTER_RECORD(PayloadAndroid)
struct Receipt {
    RECORD(Receipt)
    FIELD(std::string, Store)
    FIELD(std::string, TransactionID)
    FIELD(std::string, Payload)
};
REGISTER_RECORD(Receipt)

/// Returns "pileofcoins" for "com.company.game.pileofcoins".
std::string LastPiece(const std::string& storeId) { return storeId.substr(storeId.rfind('.') + 1); }

/// Adds the receipt to the revenue. An unknown format is ignored, so that the payment is still reported.
void AddReceipt(platform::Revenue& revenue, const std::string& text) {
    if (text.empty()) return;
    try {
        const std::string signedText = FromJson<Receipt>(text).Payload;
        if (!signedText.starts_with('{')) return;  // parsing it would log an error with the whole receipt
        const auto payload = FromJson<PayloadAndroid>(signedText);
        revenue.Receipt = payload.Json;
        revenue.Signature = payload.Signature;
    } catch (const SerializationError&) {}
}

/// Formats a parameter: "True", "25" or a text without quotes.
std::string AsText(const Value& value) {
    const std::string json = ToJson(value);
    if (value.IsNull() || json.front() == '"') return value.To<std::string>();
    return json == "true" ? "True" : json == "false" ? "False" : json;
}

}  // namespace

void AppMetricaLogger::LogEventWithParameters(const std::string& eventName, const Parameters& parameters) {
    metrica_.ReportEvent(eventName, parameters);
}
void AppMetricaLogger::UpdateProfile(const Parameters& profile) { metrica_.ReportUserProfile(profile); }

void AppMetricaLogger::LogPurchase(const Purchase& purchase, const Parameters& parameters) {
    Parameters all = parameters;
    all.Add("inapp_id", LastPiece(purchase.StoreId));
    all.Add("transaction_id", purchase.TransactionId);
    all.Add("productID", purchase.StoreId);
    all.Add("dollar_price", Format("{0:F2}", purchase.PriceUSD));
    all.Add("productType", purchase.ProductType);
    all.Add("currency", purchase.Currency);
    all.Add("price", purchase.LocalPrice);
    metrica_.ReportEvent("payment_succeed", all);
    platform::Revenue revenue{.ProductId = purchase.StoreId, .Price = purchase.PriceUSD, .Currency = "USD"};
    AddReceipt(revenue, purchase.Receipt);
    metrica_.ReportRevenue(revenue);
}

void AppsFlyerLogger::LogEventWithParameters(const std::string& eventName, const Parameters& parameters) {
    Parameters texts;
    for (const auto& [key, value] : parameters) texts.Add(key, AsText(value));
    appsFlyer_.ReportEvent(eventName, texts);
}

void AppsFlyerLogger::LogPurchase(const Purchase& purchase, const Parameters& parameters) {
    Parameters all = parameters;
    all.Add("af_order_id", purchase.TransactionId);
    all.Add("af_currency", "USD");
    all.Add("af_revenue", purchase.PriceUSD);
    all.Add("af_quantity", "1");
    all.Add("af_content", purchase.ProductName);
    all.Add("af_content_id", purchase.StoreId);
    all.Add("af_content_type", purchase.ProductType);
    LogEventWithParameters("af_purchase", all);

    // Ad campaigns are evaluated by the sales of these two products, so each has an event of its own.
    static const Dictionary<std::string, std::string> counted{{"pileofcoins", "buy_pile_of_coins"},
                                                              {"boxofcoins", "buy_bag_of_coins"}};
    const std::string* const event = counted.Find(LastPiece(purchase.StoreId));
    if (!event) return;
    Parameters tag;
    if (const Value* const server = parameters.Find("Server")) tag.Add("Server", *server);
    LogEventWithParameters(*event, tag);
}

void FacebookLogger::LogMilestone(Milestone milestone) {
    using enum Milestone;
    switch (milestone) {
        case ActivateApp: return facebook_.ReportEvent("fb_mobile_activate_app", {});
        case TutorialComplete: return facebook_.ReportEvent("fb_mobile_tutorial_completion", {});
        case InAppPurchase: return facebook_.ReportEvent("fb_mobile_purchase", {});
        case Engaged:
            facebook_.ReportEvent("fb_mobile_achievement_unlocked", {});
            facebook_.ReportEvent("Engaged", {});
    }
}

}  // namespace kestrova::AnalyticLogger
