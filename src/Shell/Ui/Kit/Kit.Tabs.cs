namespace Harbinet.Ui;

public static partial class Kit
{
    const float TabBarHeight = 160;
    const float TabWidth = 360;

    /// <summary>Pages of which one is seen, over a bar that turns to the others. Its <see cref="TabController"/> turns them.</summary>
    public static Element TabbedPages(int open, params (string Sign, string Text, Element Page)[] pages) => parent =>
    {
        // Set up as a whole: the controller wakes with everything in its place.
        var built = Area().Named("Tabbed pages").Hidden()(parent);
        var controller = built.AddComponent<TabController>(it => (it.animationTime, it.animationCurve) = (0.32f, Ease.OutCubic));
        var window = Window().Fill(0, TabBarHeight, 0, 0)(built.Transform).Transform;
        var panels = pages.Select(page => Area(page.Page).Named(page.Text + " page")(window).RectTransform!).ToArray();
        var bar = TabBar(open, controller.SetTab, [.. pages.Select(static page => (page.Sign, page.Text))])
            .Bottom(TabBarHeight)(built.Transform);
        var toggles = bar.GetComponentsInChildren<Toggle>(includeInactive: true);
        controller.tabs = [.. panels.Select((panel, i) => new TabController.Tab(panel, i, i == open, false, toggles[i]))];
        built.SetActive(true);
        return built;
    };

    /// <summary>The bar along the lower edge of a screen: each tab is a toggle with a sign and a word, and one of them is open.</summary>
    /// <param name="opened">Gets the place of the tab that the player opens.</param>
    public static Element TabBar(int open, Action<int> opened, params (string Sign, string Text)[] tabs) => parent =>
    {
        var built = Picture("ui/bar").Named("Tabs")(parent);
        built.GetComponent<Image>()!.RaycastTarget = true;
        var group = built.AddComponent<ToggleGroup>();
        var row = WideRow(0).Width(MathF.Min(tabs.Length * TabWidth, 1080))(built.Transform).Transform;
        for (var i = 0; i < tabs.Length; i++)
        {
            var place = i;
            var tab = Area().Named(tabs[i].Text)(row);
            tab.AddComponent<Image>(ground => ground.Color = Color.Clear);
            if (i > 0)
                Fill(Theme.Mist.WithAlpha(0.16f)).Size(2, 84).At(new Vector2(0, 0.5f))(tab.Transform);
            var off = ClosedTab(tabs[i].Sign, tabs[i].Text)(tab.Transform);
            var on = OpenTab(tabs[i].Sign, tabs[i].Text)(tab.Transform);
            tab.AddComponent<Toggle>(toggle =>
            {
                toggle.IsTabStop = true;
                toggle.SetIsOnWithoutNotify(place == open);
                toggle.Group = group;
                toggle.OnValueChanged.AddListener(isOn =>
                {
                    if (isOn)
                        opened(place);
                });
            });
            tab.AddComponent<UIAudioToggle>(audio => audio.soundId = SoundId.tab);
            tab.AddComponent<TabFaces>(faces => (faces.On, faces.Off) = (on, off));
        }

        return built;
    };

    static Element ClosedTab(string sign, string text) => Area(
        Icon(sign, 72, Theme.Mist).At(new Vector2(0.5f, 1), 0, -60),
        WhiteText(text, 30, FontWeight.Bold, color: Theme.Mist).Bottom(40, 18, 8));

    /// <summary>Stands out above the bar.</summary>
    static Element OpenTab(string sign, string text) => Area(
        Picture("ui/tab-active").Fill(8, -24, 8, -26),
        Icon(sign, 84, Theme.Candle).At(new Vector2(0.5f, 1), 0, -42).Named(TabFaces.Sign),
        WhiteText(text, 30).Bottom(40, 18, 8));
}

/// <summary>Gives the toggle on its object one look while it is on and another while it is off, however it got there.</summary>
sealed class TabFaces : Component
{
    public const string Sign = "sign";

    Toggle? toggle;

    /// <summary>Rises out of the bar, and its sign pops up.</summary>
    public SceneObject On { get; set; } = null!;

    public SceneObject Off { get; set; } = null!;

    protected override void OnEnable() => Show();

    protected override void OnLateUpdate()
    {
        if (!Show() || !toggle!.IsOn)
            return;
        var face = On.RectTransform!;
        face.AnchoredPosition = new Vector2(0, -40);
        face.TweenAnchorPosition(Vector2.Zero, 0.24f).SetEase(Ease.OutBack);
        On.Find(Sign)!.Transform.TweenPunchScale(new Vector3(0.18f, 0.18f, 0), 0.32f, vibrations: 0, elasticity: 0);
    }

    /// <returns>Whether anything changed.</returns>
    bool Show()
    {
        toggle ??= GetComponent<Toggle>();
        if (toggle is null || On.ActiveSelf == toggle.IsOn)
            return false;
        On.SetActive(toggle.IsOn);
        Off.SetActive(!toggle.IsOn);
        return true;
    }
}
