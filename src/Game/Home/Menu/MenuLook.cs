using Harbinet.Notifications;

namespace Harbinet.Home;

/// <summary>The bottom menu as it is seen: its buttons stand together in the middle of a bar.</summary>
public static class MenuLook
{
    public const float UprightHeight = 172;
    public const float WideHeight = 122;

    /// <summary>How much of the window the menu covers now.</summary>
    public static float Height => ScreenShape.IsLandscape ? WideHeight : UprightHeight;

    public static SceneObject Build(IReadOnlyList<MenuEntry> entries, int order)
    {
        var layer = ScreenScene.BuildCanvas("Menu", order, Area());
        layer.AddComponent<MenuController>(menu =>
        {
            RectTransform row = null!;
            RectTransform highlight = null!;
            menu.hideableCanvas = layer.AddComponent<HideableCanvas>(it => it._canvas = layer.GetComponent<Canvas>()!);
            menu.menuContent = Picture("ui/bar").Named("menu").Bottom(UprightHeight).Blocking().Containing(
                    Area(
                        Picture("ui/tab-active").Named("highlight").Do(built => highlight = built.RectTransform!),
                        WideRow(0, [.. entries.Select((entry, index) => Button(entry, index, menu))]).With<MenuRow>()
                            .Do(built => row = built.RectTransform!))
                    .Shaped((rect, isWide) => Centre(rect, row.Children.Count(static button => button.SceneObject.ActiveSelf), isWide)))
                .Shaped(static (rect, isWide) => rect.SizeDelta = new Vector2(0, isWide ? WideHeight : UprightHeight))(layer.Transform)
                .RectTransform!;
            row.GetComponent<HorizontalLayoutGroup>()!.ChildForceExpandWidth = false;
            (highlight.AnchorMin, highlight.AnchorMax, highlight.Pivot) = (Vector2.Zero, new Vector2(0, 1), new Vector2(0.5f));
            (highlight.SizeDelta, highlight.AnchoredPosition) = (new Vector2(0, 48), Vector2.Zero);
            highlight.SceneObject.AddComponent<MenuSelectedButton>(it => it.contentRect = row);
        });
        return layer;
    }

    static void Centre(RectTransform row, int buttons, bool isWide)
    {
        (row.AnchorMin, row.AnchorMax) = (new Vector2(0.5f, 0), new Vector2(0.5f, 1));
        row.SizeDelta = new Vector2(MathF.Min((buttons + 0.32f) * 256, isWide ? 1700 : 1080), 0);
    }

    static Element Button(MenuEntry entry, int index, MenuController menu) => parent =>
    {
        MenuIconAnimation icon = null!;
        var built = Area(
                Area(Icon(entry.Sign, 76, Theme.Mist).With<MenuIconAnimation>().Out<MenuIconAnimation>(it => icon = it))
                    .Size(76, 76).In(new(0.5f, 1, 0, -66), new(0.5f, 1, 0, -44, 0.78f)),
                WhiteText("", 27, FontWeight.Bold).Phrase(entry.TextKey).Size(184, 40).In(new(0.5f, 0, 0, 38), new(0.5f, 0, 0, 26, 0.94f))
                    .Out<TextLabel>(static label => label.MinSize = 22))
            .Named(entry.TextKey).Layout(0, flexibleWidth: 1).Pressable()(parent);
        var button = entry.AddButton(built);
        (button._menuIconAnimation, button.buttonIndex) = (icon, index);
        built.GetComponent<Button>()!.OnClick.AddListener(button.Open);
        built.GetComponent<UIAudioButton>()!.soundId = SoundId.tab;
        built.Adjust(static it => it.WithBadge(new Vector2(0.5f, 1), 52, -32));
        if (entry.Feature.Length > 0)
            // On the row, which stays while the button goes.
            parent.SceneObject.AddComponent<FeatureBlocker>(it => (it.featureId, it.gameObjectsForEnabled) = (entry.Feature, [built]));
        menu.menuButtons.Add(button);
        menu.menuButtonsHighlights.Add(built.GetComponent<NotificationController>()!.notificationGobj.GetComponent<Image>()!);
        return built;
    };
}

/// <summary>Closes the gaps when a button comes or goes.</summary>
sealed class MenuRow : Component
{
    protected override void OnChildrenChanged()
    {
        Transform.Parent?.SceneObject.GetComponent<Shaper>()?.FindPlace();
        MenuController.Instance?.FollowSelected();
    }
}
