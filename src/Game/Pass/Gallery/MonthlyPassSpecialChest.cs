using Harbinet.Economy;
using Harbinet.Players;

namespace Zivazo;

public sealed record SpecialChestSceneContext(MonthlyPassChest specialChest) : ISceneContext;

/// <summary>
/// What one of the pass's great chests holds. The pass's own screen tells it in a balloon, so only the gallery opens this.
/// </summary>
public sealed class MonthlyPassSpecialChestSceneController : PopupSceneController
{
    /// <summary>The grade of its chest, and its medal, by the name of the chest.</summary>
    static readonly Dictionary<string, (int Division, string Medal, MedalMaterialType Material)> Chests = new()
    {
        ["emerald_chest"] = (6, "medal_bronze2", MedalMaterialType.Bronze),
        ["amethyst_chest"] = (7, "medal_silver2", MedalMaterialType.Silver),
        ["diamond_chest"] = (8, "medal_gold2", MedalMaterialType.Gold),
    };

    public Image chestImage = null!;
    public TextLabel popupTitle = null!;
    public Transform stepsContent = null!, emojiContent = null!;
    public float emojiScaleFactor = 1;
    public string debugEmojiId = "";

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is SpecialChestSceneContext { specialChest: var chest })
            Show(chest.ChestSpecialText, chest.Rewards);
    }

    public void Show(string chest, IEnumerable<RewardAmount> rewards)
    {
        var isKnown = Chests.TryGetValue(chest, out var look);
        chestImage.Sprite = ServiceLocator.NewChestsManager.GetStaticSprite(
            ContainerType.Chest, isKnown ? look.Division : 6, ChestBundleType.Division);
        if (isKnown)
            popupTitle.Text = chest.GetLocalization();
        stepsContent.Clear();
        stepsContent.Build(
            [.. rewards.Where(static reward => reward.id.Contains('.')).Select(reward => StepOf(reward, look)).OfType<Element>()]);
    }

    public void SetDebugEmoji()
    {
        emojiContent.Clear();
        ShowEmoji(debugEmojiId, emojiContent);
    }

    Element? StepOf(RewardAmount reward, (int Division, string Medal, MedalMaterialType Material) look)
    {
        var parts = reward.id.Split('.');
        Enum.TryParse<FamilyType>(parts[0], ignoreCase: true, out var family);
        Enum.TryParse<ItemType>(parts[1], ignoreCase: true, out var item);
        return (family, item) switch
        {
            (FamilyType.Currency, ItemType.Tokens) => Step("icons/token", CoreEngineFormatter.FormatNumber(reward.amount)),
            (FamilyType.Currency, ItemType.Coins) => Step("icons/coin", CoreEngineFormatter.FormatNumber(reward.amount)),
            (FamilyType.Currency, ItemType.MonthlyCoins) => Step("icons/monthly-coin", CoreEngineFormatter.FormatNumber(reward.amount)),
            (FamilyType.Currency, ItemType.DoubleMatchCoins) => Step("icons/double-coins", "x2"),
            (FamilyType.Items, _) => Medal(reward.id, look.Medal ?? "", look.Material),
            (FamilyType.Avatar, _) => Step(Picture($"portraits/{parts[1]}").Size(120, 120), "prize_avatar".GetLocalization()),
            (FamilyType.Emoji, _) =>
                Step(Area().Size(120, 120).Do(built => ShowEmoji(reward.id, built.Transform)), "prize_emoji".GetLocalization()),
            (FamilyType.NoAds, _) => Step("icons/no-ads", "redeem_no_ads".GetLocalization()),
            _ => null,
        };
    }

    /// <summary>One size larger than the medal that the player has.</summary>
    static Element? Medal(string id, string name, MedalMaterialType material)
    {
        var size = (MedalType)Math.Min((Services.GetIfExists<ISorvelInventory>()?.GetItemCount(id) ?? 0) + 1, (int)MedalType.Large);
        var picture = ServiceLocator.MedalsBundleConfig.PictureOf(ServiceLocator.SeasonBundle.CurrentSeason, material, size);
        return picture is null
            ? null
            : Step(Picture(picture.Name).Size(120, 120), $"{"redeem_medal".GetLocalization()} {name.GetLocalization()}");
    }

    void ShowEmoji(string id, Transform place) =>
        ServiceLocator.EmojiManager.GetAnimatedEmojiTemplate(id).Instantiate(place, isGrey: false, ended: null).Transform.LocalScale *=
            emojiScaleFactor;

    static Element Step(string icon, string text) => Step(Icon(icon, 120), text);

    static Element Step(Element picture, string text) => Well(
        picture.At(new Vector2(0.5f, 1), 0, -84), Text(text, 30, wrap: true).Bottom(56, 14, 8)).Layout(196, 220);
}

[Scene("Gallery.SpecialChestPopup")]
sealed class MonthlyPassSpecialChestScene : PopupScene<MonthlyPassSpecialChestSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(980);

    protected override Element Content(MonthlyPassSpecialChestSceneController popup) => PopupPanel(
            "diamond_chest".GetLocalization(), popup.Close, false,
            Stage("plum", Picture("ui/rays", Color.White.WithAlpha(0.45f)).Size(1000, 1000).At(new Vector2(0.5f)),
                Area().Size(340, 300).At(new Vector2(0.5f)).With<Image>(image => (popup.chestImage, image.PreserveAspect) = (image, true)),
                Area().Size(160, 160).At(new Vector2(1, 0), -100, 90).Do(built => popup.emojiContent = built.Transform)).Top(430, 92, 54),
            Row(16).Top(230, 546, 40).Do(built => popup.stepsContent = built.Transform),
            SunButton("got_it".GetLocalization(), popup.Close, size: Theme.MainButtonText).Named("ok").Bottom(126, 52, 160))
        .Do(built => popup.popupTitle = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!)
        .Do(_ => popup.SceneObject.AddComponent<SampleChest>());

    /// <summary>The gallery has no pass at hand.</summary>
    sealed class SampleChest : Component
    {
        protected override void OnStart() => GetComponent<MonthlyPassSpecialChestSceneController>()!.Show("diamond_chest",
        [
            new() { id = "currency.tokens", amount = 20 }, new() { id = "currency.coins", amount = 1500 },
            new() { id = "items.medals", amount = 1 },
            new() { id = "noAds.7d", amount = 1 },
        ]);
    }
}
