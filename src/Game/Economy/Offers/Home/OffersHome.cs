using Harbinet.Home;
using Harbinet.Sorvel.Offers;
using R3;

namespace Harbinet.Store.OfferTool.Display;

/// <summary>The two places for offers at the left of the home screen, and what stands in them.</summary>
sealed class OffersHome : IHomeFeature
{
    public const string ButtonTemplate = "offer_button";

    readonly List<OfferButtonControllerHomeV2> slots = [];
    AssetBundleSpecialOfferAuthority? authority;

    public void AddTo(HomeParts home)
    {
        home.AddSideButton(HomeSide.Left, 10, Slot(0));
        home.AddSideButton(HomeSide.Left, 11, Slot(1));
        home.AddResident<OfferDataModelInvalidator>(it => (it.dataModel, it.buttonScripts) = (ServiceLocator.HomeOffers, slots));
        home.AddCheck<AssetBundleSpecialOfferAuthority>(CheckPlace.Home, it =>
        {
            authority = it;
            Introduce();
        });
    }

    Element Slot(int index) =>
        Area(Area().Named("Face")).Size(HomeLook.SideButtonSize.X, HomeLook.SideButtonSize.Y).Named($"offer{index + 1}").Do(built =>
        {
            var place = built.AddComponent<HomeSlot>();
            slots.Add(built.AddComponent<OfferButtonControllerHomeV2>(it =>
            {
                (it.offerIndex, it.model, it.buttonsContainer) = (index, ServiceLocator.HomeOffers, built.Transform.GetChild(0));
                it.ShownOffers.Subscribe(shown => place.IsShown = shown.Length > 0);
            }));
            Introduce();
        });

    // The places and the check are built apart, in whichever order.
    void Introduce()
    {
        authority?.homeOfferButtonSlot1 = slots.ElementAtOrDefault(0)?.buttonsContainer;
        authority?.homeOfferButtonSlot2 = slots.ElementAtOrDefault(1)?.buttonsContainer;
    }

    [SceneTemplate(ButtonTemplate)]
    static Element OfferButton() =>
        HomeLook.SideButton("home/offer-icon-coins", "", null).Named("offer icon").At(new Vector2(0.5f)).Do(built =>
    {
        var (socket, caption) = (built.Find("Icon")!, built.Find("Caption")!);
        socket.GetComponent<Image>()!.Enabled = false;
        var effects = Area().Named("Effects").Top(136).With<OffersEffectDisplayer>()(socket.Transform.Parent!);
        built.AddComponent<OfferIconController>(it =>
        {
            (it.button, it.iconSocket) = (built.GetComponent<Button>()!, socket.Transform);
            it.nameText = caption.GetComponent<TextLabel>()!;
            HomeLook.TimeTag().Do(tag => it.timerContainer = tag)
                .Out<TextLabel>(label => it.timerText = label)(built.Find("Face")!.Transform);
            it.timerController = built.AddComponent<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers);
            it.offerContainerDisplayers = [effects.GetComponent<OffersEffectDisplayer>()!];
        });
    });

    [SceneTemplate("icon_starter")]
    static Element StarterIcon() => OfferIcon("starter");

    [SceneTemplate("icon_coins")]
    static Element CoinsIcon() => OfferIcon("coins");

    [SceneTemplate("icon_tokens")]
    static Element TokensIcon() => OfferIcon("tokens");

    [SceneTemplate("icon_luck")]
    static Element LuckIcon() => OfferIcon("luck");

    [SceneTemplate("icon_chef")]
    static Element ChefIcon() => OfferIcon("chef");

    [SceneTemplate("fx_sparkles")]
    static Element Sparkles() => HomeLook.Sparkles();

    static Element OfferIcon(string name) => Picture($"home/offer-icon-{name}").Inset(-6);
}
