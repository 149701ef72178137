#pragma once

#include "shop/shop.h"
#include "tests/base/wire_rooms.h"
#include "tests/model/player_fixture.h"
#include "tests/shop/scripted_store.h"

namespace kestrova::shop {

/// A player, the shop, and a store that sells all products.
class ShopTest : public model::PlayerTest {
protected:
    ShopTest() {
        Platform.Store = std::make_unique<platform::ScriptedStore>();
        OpenShop();
    }
    platform::ScriptedStore& Store() { return dynamic_cast<platform::ScriptedStore&>(*Platform.Store); }

    /// Creates the shop as each start of the game does. `problem`: what the store answers.
    void OpenShop(std::optional<platform::StoreProblem> problem = {}) {
        TheShop.reset();
        TheShop.emplace(ShopSurroundings{
            .Player = *Player, .Components = Components, .IsProduction = [this] { return IsProduction; }});
        if (problem) Store().NotInitialized.Raise(*problem);
        else Store().Initialized.Raise();
    }

    /// Logs the player in with this profile.
    void LogIn(const Ref<networking::PlayerDTO>& dto = networking::WirePlayer()) {
        if (dto->MilitaryBase->Rooms.empty()) base::AddRooms(*dto);
        Server.StoreMissions(*dto);
        model::LoginSucceededEventArgs login;
        login.ProfileData = ToEntity(*dto);
        Authorization.LoginSucceeded.Raise(login);
    }
    std::shared_ptr<ShopProduct> Find(ShopProductType type, const std::string& id) const {
        for (const auto& each : TheShop->GetShopProducts(type))
            if (each->Id.ends_with(id)) return each;
        ADD_FAILURE() << id << " is not sold";
        return nullptr;
    }
    std::string Names(ShopProductType type) const {
        std::string names;
        for (const auto& each : TheShop->GetShopProducts(type)) {
            const std::string& id = each->Id;
            names += (names.empty() ? "" : " ") + (id.empty() ? "-" : id.substr(id.rfind('.') + 1));
        }
        return names;
    }
    void Buy(ShopProduct& product) {
        product.Acquire([this](bool isAcquired) { Results.push_back(isAcquired); });
    }

    GameContext::Entry<model::Player> PlayerEntry{*Player};
    GameContext::Entry<networking::ComponentContainer> ComponentsEntry{Components};
    bool IsProduction = false;
    std::optional<Shop> TheShop;
    std::vector<bool> Results;
};

}  // namespace kestrova::shop
