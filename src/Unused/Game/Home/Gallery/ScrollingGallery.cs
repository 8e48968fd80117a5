using Harbinet.FoodPalace.Extension;

namespace Harbinet.FoundationEngine;

/// <summary>A picker that rests on its elements, with shortcuts to some of them, and a long list that has few views.</summary>
[Scene("Gallery.Scrolling")]
sealed class ScrollingGallery : ScreenScene
{
    static readonly (string Name, string Picture)[] People =
    [
        ("Nour", "bob"), ("Milo", "curls"), ("Ines", "bun"), ("Tomas", "cap"), ("Rosa", "silver"), ("Finn", "ginger"),
        ("Amira", "scarf"), ("Bruno", "moustache"), ("Arjun", "turban"), ("Zola", "braids"), ("Theo", "glasses"), ("Kofi", "afro"),
    ];

    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        DarkPlate(
            WhiteText("Who plays with you?", Theme.TitleText).Top(60, 30),
            Picker().Fill(6, 130, 6, 104),
            Picture("ui/pill-dark").Bottom(88, 28, 28).Containing(Shortcuts().Inset(6))
        ).Size(1008, 540).In(new Spot(0.5f, 1, 0, -306), new Spot(0, 0.5f, 480, 0, 0.88f)),
        Area(
            PaperPanel(Players().Fill(Theme.PanelPadding, 44, Theme.PanelPadding, 96)),
            Ribbon("Best players").At(new Vector2(0.5f, 1), 0, -4)
        ).Size(1008, 1190).In(new Spot(0.5f, 0, 0, 642), new Spot(1, 0.5f, -462, -22, 0.84f)));

    static Element Picker() => Window(parent =>
    {
        var content = Row(
            50, [.. People.Select(person => Portrait(person.Picture, person.Name, size: 210).Layout(210, 210).Named(person.Name))])(parent);
        var rect = content.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f));
        content.AddComponent<ContentSizeFitter>(fitter => fitter.HorizontalFit = FitMode.PreferredSize);
        return content;
    }).Named("Picker").Do(picker =>
    {
        picker.AddComponent<Image>(area => area.Color = Color.Clear);
        picker.AddComponent<ScrollRect>(scroll =>
            (scroll.Content, scroll.Vertical) = (picker.Transform.GetChild(0) as RectTransform, false));
        picker.AddComponent<SnapScroll>(snap =>
        {
            snap.enableScaling = true;
            snap.unfocusedPortraitScale = 0.74f;
            snap.autoCenterOnEnable = picker.Transform.GetChild(0).GetChild(2) as RectTransform;
        });
    });

    static Element Shortcuts() => parent =>
    {
        var snap = parent.Root.GetComponentInChildren<SnapScroll>(includeInactive: true)!;
        var elements = snap.Transform.GetChild(0);
        int[] chosen = [0, 2, 4, 6, 8, 10];
        SnapShortcut bar = null!;
        var row = WideRow(0, [.. chosen.Select((element, i) =>
            WhiteText(People[element].Name, Theme.NameText, FontWeight.Bold).Do(label =>
            {
                label.GetComponent<TextLabel>()!.RaycastTarget = true;
                label.AddComponent<Button>().OnClick.AddListener(() => bar.ShortcutSelected(i));
            }).Layout(width: 0, flexibleWidth: 1).Named($"To {People[element].Name}"))])(parent);
        var buttons = row.Transform.Children.Cast<RectTransform>().ToList();
        var highlight = Picture("ui/name-teal").OutsideLayout()(row.Transform);
        highlight.Transform.SetAsFirstSibling();
        bar = row.AddComponent<SnapShortcut>(own =>
        {
            own.reference = snap;
            own.handle = highlight.RectTransform!;
            own.referenceElements = [.. chosen.Select(element => (RectTransform)elements.GetChild(element))];
            own.localElements = buttons;
        });
        return row;
    };

    static Element Players() => Window(parent =>
    {
        var content = SceneObject.Rect("Content", parent);
        var rect = content.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        rect.SizeDelta = Vector2.Zero;
        for (var i = 0; i < 13; i++)
            content.Transform.Build(PlayerRow());
        return content;
    }).Named("Players").Do(list =>
    {
        list.AddComponent<Image>(area => area.Color = Color.Clear);
        list.AddComponent<ScrollRect>(scroll => (scroll.Content, scroll.Horizontal) = (list.Transform.GetChild(0) as RectTransform, false));
        list.AddComponent<PlayerScrollView>(players => (players.data, players.padding) = ([.. Enumerable.Range(1, 300)], 12))
            .ResetElements(true);
    }).WithScrollbar();

    static Element PlayerRow() => Well(
        Text("", Theme.ValueText, Theme.Muted, FontWeight.ExtraBold).Size(90, 60).At(new Vector2(0, 0.5f), 66).Named("Rank"),
        Picture("icons/medal-gold").Size(80, 80).At(new Vector2(0, 0.5f), 66).Named("Medal"),
        Picture("portraits/bob").Size(92, 92).At(new Vector2(0, 0.5f), 172).Named("Face"),
        Text("", 32, align: TextAlignment.CapitalLeft).Fill(242, 0, 300).Named("Name"),
        Icon("icons/coin", 60).At(new Vector2(1, 0.5f), -240),
        Text("", 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Fill(560, 0, 34).Named("Coins")).Do(row =>
    {
        var rect = row.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        rect.SizeDelta = new Vector2(0, 110);
    });

    sealed class PlayerScrollView : AdaptiveScrollView<int>
    {
        static readonly string[] Medals = ["gold", "silver", "bronze"];

        public override void SetItem(Transform view, int item)
        {
            var (name, picture) = People[item * 7 % People.Length];
            Find<TextLabel>("Rank").Text = item > Medals.Length ? $"{item}" : "";
            Find<TextLabel>("Name").Text = name;
            Find<TextLabel>("Coins").Text = CoreEngineFormatter.FormatNumber(9_000_000 / (item + 11));
            TextureFiller.GetTexture(null, picture, texture => Find<Image>("Face").Sprite = texture.ToSprite());
            var medal = Find<Image>("Medal");
            medal.SetActiveIfNot(item <= Medals.Length);
            if (item <= Medals.Length)
                medal.Sprite = Sprites.Get($"icons/medal-{Medals[item - 1]}");

            T Find<T>(string part) where T : Component => view.SceneObject.Find(part)!.GetComponent<T>()!;
        }
    }
}
