#include "shop/offers/offers_banner.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/asset_names.h"
#include "model/player/player.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/shop.h"
#include "ui/show/offers.h"

namespace kestrova::shop {

REGISTER_COMPONENT(OfferBannerView)
REGISTER_COMPONENT(OffersBannerController)

/// The sprite for a pack: "OfferPackQuelvin" and "OfferPackQuelvinSkills" have "offerBannerBrumhal". Empty if the pack
/// is unknown.
static std::string MapContentPackIdToIconName(std::string_view packId) {
    constexpr std::pair<std::string_view, const char*> rows[] = {{"Quelvin", "Brumhal"},
                                                                 {"ResourcesTier1", "Brumhal"},
                                                                 {"Tesmor", "Kettow"},
                                                                 {"ResourcesTier2", "Kettow"},
                                                                 {"July", "Dovran"},
                                                                 {"ResourcesTier3", "Dovran"},
                                                                 {"Dalgrove", "Lurcet"},
                                                                 {"ResourcesTier4", "Lurcet"},
                                                                 {"Harrowind", "Fenwild"},
                                                                 {"ResourcesTier5", "Fenwild"},
                                                                 {"Corvash", "Tormagen"},
                                                                 {"ResourcesTier6", "Tormagen"},
                                                                 {"Nimbelle", "Quarrin"},
                                                                 {"Dustmarrow", "Wendro"},
                                                                 {"Unknown", "Skarn"},
                                                                 {"Krundle", "Orrick"},
                                                                 {"Flint", "Pellock"},
                                                                 {"Chosen", "Vaylo"},
                                                                 {"Selvane", "Selvane"},
                                                                 {"3Stars2", "TormagenFenwildKettow"},
                                                                 {"3Stars1", "BrumhalLurcetDovran"},
                                                                 {"AllStars", "AllStars"},
                                                                 {"July4th", "July4th"},
                                                                 {"Aquenne", "Aquenne"},
                                                                 {"Ironvell", "Ironvell"},
                                                                 {"PlagueDoctor", "PlagueDoctor"}};
    constexpr std::string_view prefix = "OfferPack", skills = "Skills";
    if (!packId.starts_with(prefix)) return {};
    packId.remove_prefix(prefix.size());
    if (packId.ends_with(skills)) packId.remove_suffix(skills.size());
    const auto row = std::ranges::find(rows, packId, [](const auto& each) { return each.first; });
    return row == std::end(rows) ? "" : std::string("offerBanner") + row->second;
}

void OfferBannerView::Created() {
    Listen(Object().Get<Button>()->Click, [this] { ui::ShowOfferAdvertisement(type_); });
    Listen(Timer->CountdownFinished, [this] { TimerCountdownFinished.Raise(); });
}

void OfferBannerView::Show(const model::OfferData& offer) {
    using namespace Constants::Sprites;
    type_ = offer.Type;
    const std::string own =
        type_ == OfferType::Resource ? OFFER_RESOURCES_ICON_NAME : MapContentPackIdToIconName(offer.PackId);
    const SpriteAtlas& sprites = Ui::Get().Sprites;
    Picture->Image = sprites.NameOr(offer.BannerIcon, sprites.NameOr(own, OFFER_CONTENT_ALL_STARS));
    Glow->SetActive(type_ == OfferType::Content);
    Timer->Show(std::make_shared<SimpleTimer>(offer.Timer),
                ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void OffersBannerController::Created() { Listen(SupplyPackButton->Click, &ShowSupplyPackAdvertisement); }

void OffersBannerController::Enabled() {
    auto* const shop = GameContext::Find<Shop>();
    if (!shop) return;  // no game runs, e.g. when a developer views this screen alone
    ListenWhileEnabled(shop->ProductsListUpdated, &OffersBannerController::ShowBanners);
    ShowBanners();
}

void OffersBannerController::ShowBanners() {
    std::vector<const model::OfferData*> offers;
    if (TheShop().Purchases.ArePurchasesSupported())
        for (const OfferType type : {OfferType::Resource, OfferType::Content, OfferType::Special})
            if (const auto all = model::ThePlayer().Offers.GetOffers(type); !all.empty())
                offers.push_back(all.front());
    FillRows<OfferBannerView>(
        *Banners, Banner, offers,
        [](OfferBannerView& banner, const model::OfferData* offer) { banner.Show(*offer); },
        [this](OfferBannerView& banner) {
            // Shows the next offer of this type. Delayed, since ShowBanners may destroy the banner that raises this
            // event.
            Listen(banner.TimerCountdownFinished, [this] { CallAfter(0, [this] { ShowBanners(); }); });
        });
    ShowSupplyPack();
}

/// Without a countdown: the pack stays in the shop, at the same price.
void OffersBannerController::ShowSupplyPack() const {
    const bool isRarerOffered = model::ThePlayer().Offers.HasOffers(OfferType::Content);
    SupplyPackButton->Object().SetActive(!isRarerOffered &&
                                         FindPack(configuration::InAppPurchaseContentType::SupplyPack));
}

}  // namespace kestrova::shop
