using Harbinet.Ads;

namespace Harbinet.Economy;

public static class FreeChestSection
{
    public const float Height = 148;

    static readonly Measures Upright = new(Chest: 190, Button: 300, Margin: 32);

    /// <summary>In a wide window the plate stands in a narrow column.</summary>
    static readonly Measures Across = new(Chest: 126, Button: 178, Margin: 16);

    /// <summary>A plate that fills its parent's width: the chest, how it stands, and the one thing that can be done about it.</summary>
    public static Element Build() => parent =>
    {
        var row = Area().Layout(height: Height).Named("Free chest")(parent);
        var chest = row.AddComponent<FreeChestSectionController>(static it => it.Enabled = false);
        row.Transform.Build(DarkPlate(
            Area(
                Picture("ui/glow").Size(200, 180).Do(it => chest.particles = it),
                Picture("chests/free").Size(156, 156).At(new Vector2(0.5f), 0, 8, new Vector2(0.5f)).Out<Image>(it => chest.chestImage = it)
            ).Size(0, 0).In(new(0, 0.5f, Upright.Chest / 2), new(0, 0.5f, Across.Chest / 2 + 4, Scale: 0.85f)),
            Area(
                WhiteText("free_chest_title".GetLocalization(), 36, align: TextAlignment.CapitalLeft).Top(52, 20),
                Text("free_chest_ready".GetLocalization(), 30, Theme.Mint, align: TextAlignment.CapitalLeft).Bottom(48, 26)
                    .Do(it => chest.obtainText = it),
                Area(
                    Icon("glyphs/clock", 32, Theme.Sun).At(new Vector2(0, 0.5f), 16),
                    Text("", 30, Theme.Sun, align: TextAlignment.CapitalLeft).Fill(44).Named("chest timer")
                        .Out<TextLabel>(it => chest.timerText = it)
                ).Bottom(48, 26).With<TimerController>(it => (chest._timer, it.timeFormat) = (it, TimeFormatType.Adaptive4Numbers))
                    .Do(it => chest.timerContainer = it)
            ).Shaped(static (texts, isWide) => texts.Stretch(For(isWide).Chest, 0, For(isWide).Button + For(isWide).Margin + 12, 0)),
            AtRight(TealButton("free_chest_open".GetLocalization(), chest.OpenChest)).Named("open chest").Do(it => chest.openButton = it),
            AtRight(TealButton("", icon: "icons/video", size: 34)).WithVideo(VideoType.Chest, chest.OnVideoRewarded, chest.OnVideoError)
                .Named("shorten chest").Do(it => chest.reduceContainer = it).Out<TextLabel>(it => chest.reduceText = it)));
        chest.Enabled = true;
        return row;
    };

    static Element AtRight(Element button) => button.At(new Vector2(1, 0.5f), pivot: new Vector2(1, 0.5f)).Shaped(static (rect, isWide) =>
        (rect.SizeDelta, rect.AnchoredPosition) = (new Vector2(For(isWide).Button, 96), new Vector2(-For(isWide).Margin, 0)));

    static Measures For(bool isWide) => isWide ? Across : Upright;

    /// <summary>Widths.</summary>
    sealed record Measures(float Chest, float Button, float Margin);
}
