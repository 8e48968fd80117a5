using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Events;

/// <summary>A row in the list of the standings.</summary>
public abstract class HorseRaceViewCell : RecyclingCell
{
    [NotCopied] float? height;

    /// <summary>What the row shows. It is moved while two rows change places.</summary>
    public RectTransform body = null!;

    /// <summary>The height that the template asks for.</summary>
    public float CellHeigth => height ??= GetComponent<LayoutElement>()!.PreferredHeight;

    public abstract void SetData(HorseRaceData data);
}

/// <summary>Says what the places below it lead to.</summary>
public sealed class HeaderViewCell : HorseRaceViewCell
{
    static readonly Color Rising = Color.Hex("249A60"), Staying = Color.Hex("1C4258"), Falling = Color.Hex("DB4933");

    public TextLabel leftText = null!, rightText = null!;
    public SceneObject rightTextObject = null!, upArrow = null!, downArrow = null!;
    public Image ground = null!;

    public static Element Build() => Driven<HeaderViewCell>(static cell => Area(
            Fill(Rising).Out<Image>(image => cell.ground = image),
            Area(
                Icon("race/arrow", 34).Do(built => cell.upArrow = built),
                Icon("race/arrow", 34).Turned(180).Do(built => cell.downArrow = built)).Size(40, 40).At(new Vector2(0, 0.5f), 36),
            WhiteText("", 30, align: TextAlignment.CapitalLeft).Fill(72, 0, 250).Out<TextLabel>(label => cell.leftText = label),
            WhiteText("horse_race_points".GetLocalization(), Theme.LabelText, FontWeight.Bold, TextAlignment.CapitalRight).Size(230, 40)
                .At(new Vector2(1, 0.5f), -135).Do(built => (cell.rightText, cell.rightTextObject) = (built.GetComponent<TextLabel>()!, built)))
        .Do(built => cell.body = built.RectTransform!)).Layout(height: 52);

    public override void SetData(HorseRaceData data)
    {
        if (data is not HeaderData header)
            return;
        leftText.Text = header.key.GetLocalization(header.args);
        leftText.Color = Color.White;
        rightTextObject.SetActive(header.rightTextActive);
        downArrow.SetActive(header.ShowArrow && header.indicator == HeaderData.ArrowIndicatorType.Down);
        upArrow.SetActive(header.ShowArrow && header.indicator == HeaderData.ArrowIndicatorType.Up);
        ground.Color = header.indicator switch
        {
            HeaderData.ArrowIndicatorType.Up => Rising,
            HeaderData.ArrowIndicatorType.Down => Falling,
            _ => Staying,
        };
    }
}
