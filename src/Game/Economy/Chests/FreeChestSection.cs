using System.Numerics;
using Harbinet.Ads;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Economy;

public static class FreeChestSection
{
    public const float Height = 148;

    const float TextLeft = 190;
    const float ButtonWidth = 330;

    /// <summary>A plate that fills its parent's width: the chest, how it stands, and the one thing that can be done about it.</summary>
    public static Element Build() => parent =>
    {
        var row = Area().Layout(height: Height).Named("Free chest")(parent);
        var chest = row.AddComponent<FreeChestSectionController>(static it => it.Enabled = false);
        row.Transform.Build(DarkPlate(
            Picture("ui/glow").Size(230, 200).At(new Vector2(0, 0.5f), 100).Do(it => chest.particles = it),
            Picture("chests/free").Size(160, 160).At(new Vector2(0, 0.5f), 100, 8, new Vector2(0.5f)).Out<Image>(it => chest.chestImage = it),
            Area(
                WhiteText("free_chest_title".GetLocalization(), 36, align: TextAlignment.CapitalLeft).Top(52, 20),
                Text("free_chest_ready".GetLocalization(), 30, Theme.Mint, align: TextAlignment.CapitalLeft).Bottom(48, 26)
                    .Do(it => chest.obtainText = it),
                Area(
                    Icon("glyphs/clock", 32, Theme.Sun).At(new Vector2(0, 0.5f), 16),
                    Text("", 30, Theme.Sun, align: TextAlignment.CapitalLeft).Fill(44).Named("chest timer").Out<TextLabel>(it => chest.timerText = it)
                ).Bottom(48, 26).With<TimerController>(it => chest._timer = it).Do(it => chest.timerContainer = it)
            ).Fill(TextLeft, 0, ButtonWidth + 44),
            AtRight(TealButton("free_chest_open".GetLocalization(), chest.OpenChest)).Named("open chest").Do(it => chest.openButton = it),
            AtRight(TealButton("", icon: "icons/video", size: 36)).WithVideo(VideoType.Chest, chest.OnVideoRewarded, chest.OnVideoError)
                .Named("shorten chest").Do(it => chest.reduceContainer = it).Out<TextLabel>(it => chest.reduceText = it)));
        chest.Enabled = true;
        return row;
    };

    static Element AtRight(Element button) => button.Size(ButtonWidth, 96).At(new Vector2(1, 0.5f), -32 - ButtonWidth / 2);
}
