using System.Collections;
using System.Globalization;
using Harbinet.Club;

namespace Harbinet.Events;

/// <summary>A club in a race of runners on a road.</summary>
public sealed class RaceClubData
{
    /// <summary>Nobody runs there.</summary>
    public bool notFilled;

    public string id = "";
    public int points, rank;
    public ClubLogoData? clubIcon;
    public bool isMine;

    /// <summary>How far along the road it is, from 0 to 1.</summary>
    public float rate;

    public int xrStars;

    /// <summary>0 for the leading club, 1 for the second.</summary>
    public int pos;
}

/// <summary>The row of such a club. Its runner runs to a new place while the points in its balloon count up.</summary>
public sealed partial class RaceClubRowViewCell : Component
{
    const double BalloonTime = 0.35;

    static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    /// <summary>The road and the runner.</summary>
    public RectTransform pista = null!, renna = null!;

    public TextLabel pointsDx = null!, pointsSx = null!, rank = null!;
    public ClubIconFiller clubIconFiller = null!;
    public Image rankContainer = null!, outline = null!, sxBaloon = null!, dxBaloon = null!, landscapeFront = null!, landscapeBack = null!;
    public SceneObject mySelfPointer = null!, sxBaloonGo = null!, dxBaloonGo = null!, glow = null!, whiteLayer = null!, noClubIcon = null!;
    public Animator reindeerAnimator = null!;
    public Color orange = new(0.8f, 0.45f, 0), yellow = new(1, 0.78f, 0), outlineColor = new(0.07f, 0.19f, 0.33f);

    float _lastRate;
    RaceClubData? data;

    float RoadLength => pista.Width * 0.95f;

    public void SetData(RaceClubData? club)
    {
        if (club is null)
            return;
        rank.Text = club.rank.ToString(CultureInfo.InvariantCulture);
        rankContainer.Color = club is { isMine: true, notFilled: false } ? Color.White : Grey;
        renna.SceneObject.SetActive(!club.notFilled);
        clubIconFiller.SceneObject.SetActive(!club.notFilled);
        noClubIcon.SetActive(club.notFilled);
        whiteLayer.SetActive(club.notFilled || !club.isMine);
        sxBaloonGo.SetActive(false);
        dxBaloonGo.SetActive(false);
        if (club.notFilled)
            return;

        data = club;
        mySelfPointer.SetActive(club.isMine);
        clubIconFiller.FillClub(club.clubIcon, club.xrStars);
        if (club.isMine)
        {
            outline.Color = Color.White.WithAlpha(0.7f);
            glow.SetActive(true);
        }

        var landscape = RaceBackgroundShifter.Instance;
        landscapeFront.Material = (club.isMine ? landscape.localFront : landscape.front).material;
        landscapeBack.Material = (club.isMine ? landscape.localBack : landscape.back).material;
        if (club.rate > 0.5f)
            SetBaloon(club, sxBaloonGo, sxBaloon);
        else
            SetBaloon(club, dxBaloonGo, dxBaloon);
        PlaceRunner(club.rate);
        reindeerAnimator.Play("IDLE");
    }

    public void SetBaloon(RaceClubData club, SceneObject balloon, Image balloonImage)
    {
        pointsSx.Text = pointsDx.Text = club.points.ToString(CultureInfo.InvariantCulture);
        balloon.SetActive(true);
        LayoutRebuilder.ForceRebuildImmediate(balloon.RectTransform!);
        sxBaloon.Color = dxBaloon.Color = club.pos switch { 0 => orange, 1 => yellow, _ => Grey };
    }

    public void ResetCell()
    {
        data = null;
        mySelfPointer.SetActive(false);
        glow.SetActive(false);
        outline.Color = outlineColor;
    }

    /// <param name="seconds">How long the run takes.</param>
    public void Move(int points, float rate, double seconds, Action? onComplete)
    {
        data?.points = points;
        _lastRate = rate = Math.Clamp(rate, 0, 1);
        var (counting, label, going) = rate < 0.5f ? (dxBaloonGo, pointsDx, sxBaloonGo) : (sxBaloonGo, pointsSx, dxBaloonGo);
        counting.SetActive(true);
        if (counting.Transform.LocalScale.X < 0.2f)
        {
            counting.Transform.LocalScale = Vector3.Zero;
            counting.Transform.TweenScale(0.3f, BalloonTime);
        }

        going.Transform.TweenScale(0, BalloonTime).OnComplete(() => going.SetActive(false));
        var shown = int.TryParse(label.Text, CultureInfo.InvariantCulture, out var before) ? before : 0;
        Tweens.To(() => shown, value => label.Text = (shown = value).ToString(CultureInfo.InvariantCulture), points, seconds)
            .SetTarget(label);

        reindeerAnimator.SetTrigger("skiing");
        renna.TweenAnchorPositionX(rate * RoadLength, seconds).OnComplete(() =>
        {
            reindeerAnimator.SetTrigger("idle");
            onComplete?.Invoke();
        });
    }

    public void OnClick()
    {
        if (data is not { } club)
            return;
        ServiceLocator.ClubManager.GetClub(club.id, found =>
            ServiceLocator.NavigationSystem.NavigateImmediate("ClubInfoPopup", new ClubInfoPopupContext(new(found), club.isMine)));
    }

    protected override void OnEnable() => OrientationManager.OrientationChangedOneFrameAgo += OnOrientationChanged;

    protected override void OnDisable() => OrientationManager.OrientationChangedOneFrameAgo -= OnOrientationChanged;

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs change) => StartRoutine(PlaceAfterLayout());

    IEnumerator PlaceAfterLayout()
    {
        yield return null;
        yield return null;
        if (renna.SceneObject.ActiveSelf)
            PlaceRunner(_lastRate);
    }

    void PlaceRunner(float rate)
    {
        _lastRate = rate;
        renna.AnchoredPosition = renna.AnchoredPosition with { X = RoadLength * rate };
    }
}
