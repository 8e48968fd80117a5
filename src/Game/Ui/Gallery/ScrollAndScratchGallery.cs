using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoodPalace.Extension;
using Harbinet.FoundationEngine;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Ui.Gallery;

/// <summary>A picker that rests on its elements, a long list of few views, and a layer to scratch off.</summary>
[Scene("Gallery.ScrollAndScratch")]
sealed class ScrollAndScratchGallery : ScreenScene
{
    static readonly string[] Faces = ["bob", "curls", "bun", "cap", "silver", "ginger", "scarf", "moustache", "turban"];

    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        DarkPlate(Picker().Fill(20, 110, 20, 20), Shortcuts().Bottom(84, 16, 20)).Size(880, 420).In(new Spot(0.5f, 1, 0, -260), new Spot(0.26f, 1, 0, -260)),
        PaperPanel(PlayerList()).Size(880, 800).In(new Spot(0.5f, 0.5f, 0, 70), new Spot(0.74f, 0.5f)),
        PaperPanel(Ticket()).Size(700, 440).In(new Spot(0.5f, 0, 0, 270), new Spot(0.26f, 0, 0, 280)));

    static Element Picker() => Window(parent =>
    {
        var content = Row(30, [.. Faces.Select(face => Portrait(face, size: 200).Layout(200, 200).Named(face))])(parent);
        var rect = content.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f));
        content.AddComponent<ContentSizeFitter>(fitter => fitter.HorizontalFit = FitMode.PreferredSize);
        return content;
    }).Named("Picker").Do(picker =>
    {
        picker.AddComponent<Image>(area => area.Color = Color.Clear);
        picker.AddComponent<ScrollRect>(scroll => (scroll.Content, scroll.Vertical) = (picker.Transform.GetChild(0) as RectTransform, false));
        picker.AddComponent<SnapScroll>(snap =>
        {
            snap.enableScaling = true;
            snap.unfocusedPortraitScale = 0.7f;
            snap.autoCenterOnEnable = picker.Transform.GetChild(0).GetChild(2) as RectTransform;
        });
    });

    static Element Shortcuts() => parent =>
    {
        var snap = parent.Root.GetComponentInChildren<SnapScroll>(includeInactive: true)!;
        var elements = snap.Transform.GetChild(0);
        int[] chosen = [0, 2, 4, 6, 8];
        SnapShortcut bar = null!;
        var handle = Picture("ui/button-teal")(parent);
        var row = WideRow(0, [.. chosen.Select((element, i) =>
            Text(Faces[element], Theme.LabelText, Color.White).Do(label =>
            {
                label.GetComponent<TextLabel>()!.RaycastTarget = true;
                label.AddComponent<Button>().OnClick.AddListener(() => bar.ShortcutSelected(i));
            }).Layout(width: 0, flexibleWidth: 1).Named($"To {Faces[element]}"))])(parent);
        handle.Transform.SetParent(row.Transform, worldPositionStays: false);
        handle.Transform.SetAsFirstSibling();
        handle.AddComponent<LayoutElement>().IgnoreLayout = true;
        bar = row.AddComponent<SnapShortcut>(own =>
        {
            own.reference = snap;
            own.handle = handle.RectTransform!;
            own.referenceElements = [.. chosen.Select(element => (RectTransform)elements.GetChild(element))];
            own.localElements = [.. row.Transform.Children.Skip(1).Cast<RectTransform>()];
        });
        return row;
    };

    static Element PlayerList() => Window(parent =>
    {
        var content = SceneObject.Rect("Content", parent);
        var rect = content.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        rect.SizeDelta = Vector2.Zero;
        for (var i = 0; i < 12; i++)
            content.Transform.Build(PlayerRow());
        return content;
    }).Inset(50).Named("Players").Do(list =>
    {
        list.AddComponent<Image>(area => area.Color = Color.Clear);
        list.AddComponent<ScrollRect>(scroll => (scroll.Content, scroll.Horizontal) = (list.Transform.GetChild(0) as RectTransform, false));
        list.AddComponent<PlayerScrollView>(players => (players.data, players.padding) = ([.. Enumerable.Range(1, 300)], 12)).ResetElements(true);
    });

    static Element PlayerRow() => Well(
        Picture("portraits/bob").Size(90, 90).At(new Vector2(0, 0.5f), 70).Named("Face"),
        Text("", align: TextAlignment.MiddleLeft).Fill(140, 0, 220).Named("Name"),
        Text("", align: TextAlignment.MiddleRight).Fill(300, 0, 30).Named("Coins")).Do(row =>
    {
        var rect = row.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        rect.SizeDelta = new Vector2(0, 110);
    });

    static Element Ticket() => Area(
        Picture("icons/chest-royal-open").Size(220, 220).At(new Vector2(0.5f, 0.5f), 0, 30),
        Text("You found 5 tokens!", Theme.TitleText, Theme.Gain).Bottom(70),
        Fill(Theme.Teal).Named("Layer").Do(layer =>
        {
            layer.GetComponent<Image>()!.RaycastTarget = true;
            layer.AddComponent<Scratch>(scratch => (scratch.fingerSize, scratch.resolutionRatio, scratch.completedThreshold) = (44, 2, 0.6f)).Hide();
        })).Inset(50);

    sealed class PlayerScrollView : AdaptiveScrollView<int>
    {
        public override void SetItem(Transform view, int item)
        {
            view.SceneObject.Find("Name")!.GetComponent<TextLabel>()!.Text = $"Player {item}";
            view.SceneObject.Find("Coins")!.GetComponent<TextLabel>()!.Text = CoreEngineFormatter.FormatNumber(item * 12345L);
            TextureFiller.GetTexture(null, Faces[item % Faces.Length], texture =>
                view.SceneObject.Find("Face")!.GetComponent<Image>()!.Sprite = texture.ToSprite());
        }
    }
}
