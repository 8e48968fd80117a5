namespace Harbinet.Economy;

/// <summary>The chest of the older panel: the badge of its kind behind it, and one card above it that shows prize after prize.</summary>
public sealed class ChestBundleData : Component
{
    const string OwnLook = "chests/wood";

    static readonly Dictionary<ChestType, string> Badges = new()
    {
        [ChestType.Club] = "glyphs/club",
        [ChestType.Tournament] = "glyphs/trophy",
        [ChestType.DailyChest] = "glyphs/clock",
        [ChestType.Store] = "glyphs/store",
    };

    static readonly Dictionary<string, string> Materials = new()
    {
        ["Superior_GiftPack"] = "chests/gift-grand",
        ["Base_Gift_Blue"] = "chests/gift-small",
        ["Base_Gift_Red"] = "chests/gift-medium",
        ["stickersMaterial"] = "chests/sachet",
    };

    Image chestCircle = null!;
    Transform socket = null!;

    public enum ChestType { Club, Tournament, DailyChest, Store }

    public enum AnimatorType { Redeem, Club }

    /// <summary>There from <see cref="SetChestType"/> on.</summary>
    public AnimatedChest ChestAnimator { get; private set; } = null!;

    public ChestCardFiller ChestCardFiller { get; private set; } = null!;

    public static SceneObject Model(Transform parent)
    {
        var model = Area().Size(520, 980).Named("Chest model").With<CanvasGroup>()(parent).AddComponent<ChestBundleData>();
        model.Transform.Build(
            Icon("glyphs/store", 110, Theme.Mist).At(new Vector2(1, 0), 0, 420)
                .Out<Image>(it => (model.chestCircle = it).PreserveAspect = true),
            Area().Bottom(520).Out<Transform>(it => model.socket = it),
            ChestCardFiller.Card.At(new Vector2(0.5f, 1), 0, -210).Hidden().Out<ChestCardFiller>(it => model.ChestCardFiller = it));
        return model.SceneObject;
    }

    /// <param name="animatorType">A club's chest stands there; one that is redeemed drops in and opens.</param>
    public void SetChestType(ChestType type, AnimatorType animatorType, string? materialName)
    {
        chestCircle.Sprite = Sprites.Get(Badges.GetValueOrDefault(type, Badges[ChestType.Club]));
        var look = Materials.GetValueOrDefault(materialName ?? "", OwnLook);
        socket.Clear();
        ChestAnimator = new ChestAnimatedTemplate(Sprites.Get(look), Sprites.Get(look + "-open")).Instantiate(socket);
        if (animatorType == AnimatorType.Redeem)
            ChestAnimator.SetEnter();
    }

    public void SetColor(Color color) => chestCircle.Color = ChestAnimator.picture.Color = color;

    public void SetAlpha(float alpha) => GetComponent<CanvasGroup>()!.Alpha = alpha;

    public void FillCardCustom(string shortCode, string quantity, float scale, Sprite? sprite) =>
        ChestCardFiller.FillCard(shortCode, quantity, scale, sprite);
}
