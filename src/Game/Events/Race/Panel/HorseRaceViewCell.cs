namespace Harbinet.Events;

/// <summary>A row in the list of the standings.</summary>
public abstract class HorseRaceViewCell : RecyclingCell
{
    float? height;
    float offset;
    bool isSliding;

    /// <summary>What the row shows. It is moved while two rows change places.</summary>
    public RectTransform body = null!;

    /// <summary>The height that the template asks for.</summary>
    public float CellHeigth => height ??= GetComponent<LayoutElement>()!.PreferredHeight;

    public abstract void SetData(HorseRaceData data);

    /// <summary>Comes from where the row stood before, so many units away.</summary>
    /// <param name="front">A layer over the list, in which it passes before all other rows. Without one it fades in behind them.</param>
    public void SlideFrom(float way, double seconds, Transform? front)
    {
        Rest();
        offset = way;
        Tweens.To(() => offset, value => offset = value, 0, seconds).SetEase(Ease.OutQuad).SetTarget(body).OnComplete(Rest);
        if (front is not null)
        {
            var size = body.Size;
            body.SetParent(front, worldPositionStays: false);
            (body.AnchorMin, body.AnchorMax, body.SizeDelta) = (new Vector2(0.5f), new Vector2(0.5f), size);
        }
        else
        {
            var group = body.SceneObject.GetOrAdd<CanvasGroup>();
            group.Alpha = 0;
            group.TweenFade(1, seconds).SetEase(Ease.InCubic);
        }

        isSliding = true;
        FollowRow();
    }

    /// <summary>Stands in its place at once.</summary>
    public void Rest()
    {
        if (!isSliding)
            return;
        isSliding = false;
        Tweens.Kill(body);
        if (body.Parent != Transform)
            body.SetParent(Transform, worldPositionStays: false);
        body.Stretch();
        if (body.GetComponent<CanvasGroup>() is not { } group)
            return;
        Tweens.Kill(group);
        group.Alpha = 1;
    }

    // The list may scroll meanwhile.
    protected override void OnLateUpdate()
    {
        if (isSliding)
            FollowRow();
    }

    protected override void OnDestroy()
    {
        if (isSliding)
            Destroy(body.SceneObject);
    }

    void FollowRow()
    {
        var place = body.Parent!.InverseTransformPoint(Transform.TransformPoint(RectTransform.Rect.Center + new Vector2(0, offset)));
        body.LocalPosition = new Vector3(place, 0);
    }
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
                .At(new Vector2(1, 0.5f), -135)
                .Do(built => (cell.rightText, cell.rightTextObject) = (built.GetComponent<TextLabel>()!, built)))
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
