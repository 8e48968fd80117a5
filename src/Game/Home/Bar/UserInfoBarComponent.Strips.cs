using System.Collections;
using System.Globalization;
using Harbinet.Club;
using Harbinet.Economy;
using Harbinet.Events;
using static Zivazo.TagMultiplierExtensions;

namespace Harbinet.NewHome;

// The strips that slide in under the bar to tell of a gain, and go by themselves.
public sealed partial class UserInfoBarComponent
{
    const float StripStay = 4;
    const float StripIn = 0.3f;
    const float StripOut = 0.25f;
    const float SecondsPerPassPoint = 0.15f;

    public RectTransform otherCurrencyContainer = null!;
    public TextLabel otherCurrencyIcon = null!;
    public Image otherCurrencyImage = null!;
    public RectTransform multiplierTagSocket = null!;
    public RectTransform stickersContainer = null!;
    public RectTransform stickersImageTransform = null!;
    public RectTransform expressTicketCurrencyContainer = null!;
    public RectTransform progressBarContainer = null!;
    public TextLabel progressBarIcon = null!;
    public BarFiller progressBarFiller = null!;
    public RectTransform clubChestContainer = null!;
    public CanvasGroup tagCanvasGroup = null!;
    public TextLabel clubChestEventTagText = null!;
    public Slider chestClubSlider = null!;
    public TextLabel chestClubPointsText = null!;
    public RectTransform monthlyPassContainer = null!;
    public Slider monthlyPassSlider = null!;
    public TextLabel monthlyPassPointsText = null!;
    public TextLabel monthlyPassStepIndexText = null!;

    Sequence? progressBarSequence;
    Routine? ShowProgressBarCO;

    public void ShowOtherCurrencies(CurrencyType currency, TableMultiplier? multiplier = null)
    {
        var picture = currency switch
        {
            CurrencyType.CouponIngredients => "icons/coupon-ingredients",
            CurrencyType.RaceDonation => "icons/race-donation",
            _ => null,
        };
        otherCurrencyIcon.SceneObject.SetActive(picture is null);
        otherCurrencyImage.SceneObject.SetActive(picture is not null);
        if (picture is null)
            otherCurrencyIcon.Text = InlineIcon(currency);
        else
            otherCurrencyImage.Sprite = Sprites.Get(picture);

        multiplierTagSocket.Clear();
        otherCurrencyContainer.SceneObject.SetActive(true);
        if (currency == CurrencyType.RaceDonation && multiplier is not null)
            ShowMultiplierTag(multiplier);
        Pass(otherCurrencyContainer);
    }

    public void ShowStickers() => Pass(stickersContainer);

    public void ShowExpressTicket() => Pass(expressTicketCurrencyContainer, staysActive: true);

    public void ShowProgressBar(CurrencyType currency, float oldValue, float newValue, float maxValue, float delay)
    {
        var isShowing = progressBarSequence is { IsActive: true };
        progressBarContainer.SceneObject.SetActive(true);
        progressBarFiller.FillBarWithRate((int)oldValue, (int)newValue, (int)maxValue, animated: true, delay: isShowing ? 0 : 0.5f);
        if (isShowing)
        {
            progressBarSequence!.Pause();
            StopRoutine(ShowProgressBarCO);
            ShowProgressBarCO = StartRoutine(ResumeProgressBar());
            return;
        }

        PutOff(progressBarContainer);
        progressBarIcon.Text = InlineIcon(currency);
        progressBarSequence = new Sequence()
            .Insert(delay, SlideIn(progressBarContainer))
            .Insert(delay + StripStay, SlideOut(progressBarContainer));
        progressBarSequence.OnComplete(() => progressBarContainer.SceneObject.SetActive(false));
    }

    public void ShowMonthlyPassPoints(int from, int to, int max, int stepIndex, int totalAmount, float delay)
    {
        var start = Math.Clamp(from, 0, max);
        monthlyPassStepIndexText.Text = stepIndex.ToString(CultureInfo.InvariantCulture);
        (monthlyPassSlider.MaxValue, monthlyPassSlider.Value) = (max, start);
        monthlyPassPointsText.Text = $"{start}/{max}";
        PutOff(monthlyPassContainer);
        SlideIn(monthlyPassContainer).SetDelay(delay).OnComplete(() =>
        {
            var seconds = Math.Max(0, to - start) * SecondsPerPassPoint;
            monthlyPassSlider.TweenValue(to, seconds);
            ServiceLocator.CgaController.AddGenericAnimation("passPoint", totalAmount, CurrencyType.MonthlyPassPoints);
            monthlyPassPointsText.TweenNumber(start, to, seconds, points => $"{Math.Min(points, max)}/{max}").SetDelay(0.5)
                .OnComplete(() => Leave(monthlyPassContainer, StripStay - StripIn));
        });
    }

    /// <param name="to">The points that the club has reached.</param>
    public void ShowClubChestPoints(ZivazoClubData? club, int to, float delay)
    {
        if (club is null)
            return;
        var max = club.CurrentChestTarget ?? 100;
        (chestClubSlider.MaxValue, chestClubSlider.Value) = (max, to);
        chestClubPointsText.Text = $"{Math.Min(to, max)}/{max}";
        PutOff(clubChestContainer);
        ShowClubChestTag(delay + 0.75f);
        SlideIn(clubChestContainer).SetDelay(delay).OnComplete(() => Leave(clubChestContainer, StripStay - StripIn));
    }

    protected override void OnStart()
    {
        var gains = ServiceLocator.CgaController;
        gains.AddTarget(CurrencyType.Ingredients, new CurrencyGainedAnimationTarget(otherCurrencyIcon.RectTransform));
        gains.AddTarget(CurrencyType.RaceDonation, new CurrencyGainedAnimationTarget(otherCurrencyImage.RectTransform));
        gains.AddTarget(CurrencyType.Collectible, new CurrencyGainedAnimationTarget(stickersImageTransform));
    }

    void ShowMultiplierTag(TableMultiplier multiplier)
    {
        if (MultiplierFeatureBlocker.Shows(multiplier))
            MultiplierTagController.Put(multiplierTagSocket, multiplier);
    }

    void ShowClubChestTag(float delay)
    {
        var boost = ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventClubChest);
        var tag = tagCanvasGroup.Transform;
        Tweens.Kill(tag);
        tag.SceneObject.SetActive(boost is { IsPlayable: true });
        clubChestEventTagText.Text = $"x{(boost?.Multiplier ?? 1) + 1}";
        if (!tag.SceneObject.ActiveSelf)
            return;
        (tagCanvasGroup.Alpha, tag.LocalRotation) = (0, -60);
        tagCanvasGroup.TweenFade(1, 0.35).SetDelay(delay);
        tag.TweenRotation(-40, 1).SetDelay(delay).SetEase(Ease.OutBack)
            .OnComplete(() => tag.TweenRotation(-34, 2).SetEase(Ease.InOutSine).SetLoops(-1, LoopType.Yoyo));
    }

    IEnumerator ResumeProgressBar()
    {
        yield return new WaitForSeconds(0.5);
        progressBarSequence?.Play();
    }

    /// <summary>A strip that is on its way already turns round where it is.</summary>
    void Pass(RectTransform strip, bool staysActive = false)
    {
        if (Tweens.Kill(strip) == 0)
            PutOff(strip);
        SlideIn(strip);
        Leave(strip, StripStay, staysActive);
    }

    void Leave(RectTransform strip, float delay, bool staysActive = false) => SlideOut(strip).SetDelay(delay).OnComplete(() =>
    {
        strip.SceneObject.SetActive(staysActive);
        if (strip == clubChestContainer)
            Tweens.Kill(tagCanvasGroup.Transform);
    });

    Tween SlideIn(RectTransform strip) => strip.TweenAnchorPositionX(0, StripIn).SetEase(enterCurve);

    Tween SlideOut(RectTransform strip) => strip.TweenAnchorPositionX(Off(strip), StripOut).SetEase(exitCurve);

    static void PutOff(RectTransform strip)
    {
        Tweens.Kill(strip);
        strip.AnchoredPosition = strip.AnchoredPosition with { X = Off(strip) };
        strip.SceneObject.SetActive(true);
    }

    internal static float Off(RectTransform strip) => strip.Width + 20;

    static string InlineIcon(CurrencyType currency) => $"<sprite name=\"{currency.ToString().ToLowerInvariant()}\">";
}
