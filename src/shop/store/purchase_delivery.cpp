#include "shop/store/purchase_delivery.h"

#include "foundation/json/json.h"
#include "foundation/logger.h"
#include "model/game.h"
#include "model/player/player.h"
#include "networking/components/shop_component.h"
#include "platform/platform.h"
#include "shop/products/purchase_analytics.h"

namespace kestrova::shop {

constexpr const char* toldKey = "ToldPurchases";

static void Log(const std::string& message) { Logger::Log(message, DebugGroup::PURCHASE); }
static void Warn(const std::string& message) { Logger::LogWarning(message, DebugGroup::PURCHASE); }
static void RefreshState() {
    if (auto* const game = GameContext::Find<model::IGame>()) game->RefreshState();
}

std::string GetReceiptData(const platform::StoreTransaction& transaction) {
    std::string receipt = transaction.Receipt;
    const std::size_t bracket = receipt.find('{');
    receipt.insert(bracket == std::string::npos ? 0 : bracket + 1,
                   "\"ProductId\" : " + ToJson(transaction.ProductId) + ",");
    return receipt;
}

PurchaseDelivery::PurchaseDelivery(model::Player& player, networking::ShopComponent& component)
    : player_(player), component_(component) {
    login_ =
        player.Authorization.LoginSucceeded.Connect(this, &PurchaseDelivery::Authorization_LoginSucceeded);
    login_ += player.Authorization.RegistrationSucceeded.Connect(
        this, &PurchaseDelivery::Authorization_LoginSucceeded);
}

/// The ids of the last delivered transactions, also from earlier runs.
static std::vector<std::string> GetDeliveredIds() {
    return Platform::Get().Preferences->GetObject<std::vector<std::string>>(toldKey);
}
static void RememberDelivered(const std::string& transactionId) {
    // How many ids are stored; stores don't report more old transactions than this again.
    constexpr std::size_t most = 100;
    std::vector<std::string> told = GetDeliveredIds();
    std::erase(told, transactionId);
    told.push_back(transactionId);
    if (told.size() > most) told.erase(told.begin());
    Platform::Get().Preferences->SetObject(toldKey, told);
}

static void ConfirmToStore(const platform::StoreTransaction& transaction) {
    Log(Format("Finish transaction with id: {0}", transaction.Id));
    Platform::Get().Store->Confirm(transaction);
}

bool PurchaseDelivery::HandleIfKnown(const platform::StoreTransaction& transaction, bool isAskedFor) const {
    if (std::ranges::any_of(charged_,
                            [&](const auto& each) { return each.Transaction.Id == transaction.Id; }))
        return true;
    const auto ended = ended_.find(transaction.Id);
    if (ended == ended_.end()) return false;
    if (ended->second == DeliveryResult::Doubted) return !isAskedFor;
    ConfirmToStore(transaction);
    return true;
}

/// Whether the player knows that he has received the product. A restored purchase counts as known, unless this run has
/// already handled its transaction.
bool PurchaseDelivery::IsPlayerInformed(const ChargedPurchase& purchase) const {
    const std::string& id = purchase.Transaction.Id;
    return (purchase.Type == TransactionType::Restore && !ended_.contains(id)) ||
           std::ranges::count(GetDeliveredIds(), id) > 0;
}

void PurchaseDelivery::Add(ChargedPurchase purchase) {
    charged_.push_back(std::move(purchase));
    ConfirmNext();
}

/// Confirms the first purchase in the queue, if the player is logged in and no confirmation is running.
void PurchaseDelivery::ConfirmNext() {
    if (isConfirming_ || charged_.empty() || !player_.IsLoggedIn()) return;
    isConfirming_ = true;
    loginsMeanwhile_ = 0;
    veterans_.clear();
    for (const auto& soldier : player_.Army.Soldiers()) veterans_.insert(soldier->Id());
    const ChargedPurchase& purchase = charged_.front();
    switch (purchase.Type) {
        case TransactionType::Confirm:
            Log("Shop. Transactions confirmer. Pending transaction started.");
            break;
        case TransactionType::Restore: Log("Shop. Restore. Pending transaction started."); break;
        case TransactionType::NewAcquire: Log("Shop. Transaction has been accepted by player."); break;
    }
    Log(Format("Start finishing pending transactions of {0}", purchase.Transaction.Id));
    SendConfirmation();
}

void PurchaseDelivery::SendConfirmation() {
    const auto& [transaction, type, context] = charged_.front();
    Log(Format("Send confirmation request to validate transaction with id: {0}", transaction.Id));
    const auto request = component_.ConfirmInAppPurchase(GetReceiptData(transaction), context);
    confirmation_ = model::Pending(request->Succeeded);
    answers_ = request->Succeeded.Connect([this](const model::PurchaseConfirmedEventArgs& purchase) {
        Log(Format(
            "Confirmation of transaction has succeeded. new balance = ({0}, {1}), skill points = {2}. ",
            purchase.Money.Virtual, purchase.Money.Real, purchase.SkillPoints));
        // The purchase is delivered even if the game can't apply the answer. Then a login loads the new state.
        Finish(DeliveryResult::Delivered,
               RunGuarded([&] { Apply(purchase); }, [] { return "A delivered purchase"; }));
    });
    answers_ += request->PaymentTransactionExistsError.Connect([this] {
        Warn("Confirmation of transaction has failed. Payment transaction exist.");
        // If a login was answered in the meantime, its data may be older than the delivery, so they are loaded again.
        Finish(IsPlayerInformed(charged_.front()) ? DeliveryResult::Told : DeliveryResult::Untold,
               loginsMeanwhile_ == 0);
    });
    answers_ += request->InvalidPaymentReceiptError.Connect([this] {
        Warn("Confirmation of transaction has failed. Invalid payment receipt.");
        Finish(DeliveryResult::Doubted, false);
    });
    // The request queue is full. The login that RefreshState starts empties it. Then the confirmation is sent again.
    if (!request->Send()) RefreshState();
}

void PurchaseDelivery::Authorization_LoginSucceeded() {
    // Each refused confirmation causes a login, after which it's sent again. Without a limit, the player could never
    // play.
    constexpr int most = 3;
    if (!std::exchange(hasGameBegun_, true)) Log("Shop. Finish pending purchases.");
    if (!isConfirming_) return ConfirmNext();
    // The confirmation is still pending: the failure handler sends it again after this login.
    if (confirmation_) return;
    if (++loginsMeanwhile_ > most) return Finish(DeliveryResult::Doubted);
    Log("Send purchase confirmation request after re-login.");  // the login has dropped the request
    SendConfirmation();
}

void PurchaseDelivery::Apply(const model::PurchaseConfirmedEventArgs& purchase) {
    player_.Resources.SetResources(purchase);
    player_.SetInAppStats(purchase);
    player_.RevenueMultiplier.UpdateData(purchase.GoldMultiplier);
    player_.Inventory.UpdateData(purchase.InventoryData);
    player_.SupplyPacks.UpdateData(purchase.SupplyPackProgress);
    player_.Inbox.SetInboxMessagesCount(purchase.InboxNotifications, purchase.SocialInboxNotifications);
    player_.Army.UpdateArmyAndArsenalData(purchase.Army, false);
}

/// `isShown`: the player's state already contains the product. If not, a login loads it. The login starts before Ended
/// is raised, since it closes questions that handlers of Ended open.
void PurchaseDelivery::Finish(DeliveryResult result, bool isShown) {
    const ChargedPurchase purchase = std::move(charged_.front());
    charged_.pop_front();
    isConfirming_ = false;
    ended_[purchase.Transaction.Id] = result;
    if (!isShown) RefreshState();
    Ended.Raise(purchase, result);
    if (result == DeliveryResult::Delivered || result == DeliveryResult::Untold)
        PurchaseAnalytics::LogDelivery(purchase.Transaction);
    if (result != DeliveryResult::Doubted) {
        RememberDelivered(purchase.Transaction.Id);
        // Last: if the game is killed earlier, the store reports the purchase again.
        ConfirmToStore(purchase.Transaction);
    }
    ConfirmNext();
}

std::shared_ptr<model::Soldier> PurchaseDelivery::Newcomer() const {
    const auto newcomers = player_.Army.GetSoldiers(
        [this](const model::Soldier& soldier) { return !veterans_.contains(soldier.Id()); });
    return newcomers.empty() ? nullptr : newcomers.front();
}

}  // namespace kestrova::shop
