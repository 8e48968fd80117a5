namespace Zivazo;

/// <summary>A tip that pops up on whatever it is given. It goes after a while, or with the next press anywhere.</summary>
public sealed class MonthlyPassBalloonController : Component
{
    const double PopSeconds = 0.2;

    public RectTransform rect = null!;
    public Ease balloonOpenCurve = Ease.OutBack, balloonCloseCurve = Ease.InCubic;
    public double balloonOpenTime = 4;

    public static Element Build(Vector2 size, Element content) => Balloon("down", hot: false, content).Size(size.X, size.Y)
        .Named("tip").Hidden().Do(static built => built.AddComponent<MonthlyPassBalloonController>(it => it.rect = built.RectTransform!));

    /// <param name="punch">By how much it grows beyond its size as it opens.</param>
    public void EnableBalloon(Transform parent, float x, float y, float punch)
    {
        StopAllRoutines();
        Tweens.Kill(rect);
        rect.SetParent(parent, worldPositionStays: false);
        rect.AnchoredPosition = new Vector2(x, y);
        SceneObject.SetActive(true);
        rect.LocalScale = Vector3.One;
        rect.TweenPunchScale(new Vector3(punch), PopSeconds, 0, 0).SetEase(balloonOpenCurve).OnComplete(() => StartRoutine(CloseLater()));
    }

    public void DisableButton()
    {
        StopAllRoutines();
        Tweens.Kill(rect);
        rect.TweenScale(0, PopSeconds).SetEase(balloonCloseCurve).OnComplete(() => SceneObject.SetActive(false));
    }

    protected override void OnEnable() => EventSystem.PointerPressed += CloseAtPress;

    protected override void OnDisable() => EventSystem.PointerPressed -= CloseAtPress;

    void CloseAtPress(PointerEvent press)
    {
        // Of a double click, the first half has opened it.
        if (!press.IsSecondHalf)
            DisableButton();
    }

    System.Collections.IEnumerator CloseLater()
    {
        yield return new WaitForSeconds(balloonOpenTime);
        DisableButton();
    }
}
