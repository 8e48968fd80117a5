using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>The ways on from the end of a match: back to where it began, or the next match at the same table.</summary>
public sealed class EndMatchButtons : Component
{
    const float ButtonHeight = 130;
    const float CountdownHeight = 66;
    const float UnaffordableAlpha = 0.7f;
    const double showDuration = 0.3;

    RematchOffer offer = null!;
    Action<Action?> answer = null!;
    TextLabel? countdownText;

    public static float HeightOf(RematchOffer offer, bool isWide) =>
        offer.HasStakes ? EndMatchRematchButtonsController.HeightIn(isWide) : ButtonHeight + (offer.HasCountdown ? CountdownHeight : 0);

    /// <param name="answer">Closes the panel and does what was chosen, once.</param>
    public static Element Build(RematchOffer offer, Action<Action?> answer) => Area().Named("buttons").With<EndMatchButtons>(it =>
    {
        (it.offer, it.answer) = (offer, answer);
        it.Transform.Build(Area(
            offer.HasStakes
                ? EndMatchRematchButtonsController.Build(offer.Args, it.Rematch, it.Leave())
                : it.PlainRow().Bottom(ButtonHeight),
            offer.HasCountdown ? it.Countdown() : Area()).Hidden());
    });

    public void Fill()
    {
        var buttons = Transform.Children[0];
        buttons.SceneObject.SetActive(true);
        buttons.LocalScale = new Vector3(0.6f, 0.6f, 1);
        buttons.TweenScale(Vector3.One, showDuration).SetEase(Ease.OutBack);
    }

    /// <summary>The next match begins by itself when no seconds are left.</summary>
    public void SetCountdown(int seconds) => countdownText?.Text = "end_match_next_in".GetLocalization($"{seconds}s");

    Element PlainRow()
    {
        if (offer.Args.fireStateChange)
            return SunButton("continue".GetLocalization(), () => answer(null), size: Theme.MainButtonText).Named("continue")
                .Containing(Icon("icons/flame", 76).At(Vector2.One, -16, -10));
        if (!offer.IsOffered)
            return SunButton(offer.BackKey.GetLocalization(), () => answer(offer.Back), size: Theme.MainButtonText).Named("continue");
        var key = string.IsNullOrEmpty(offer.Args.buttonKeyOverride) ? "newMatch" : offer.Args.buttonKeyOverride;
        return WideRow(Theme.ButtonGap,
            Leave().Layout(width: 0, flexibleWidth: 2),
            Rematch(
                SunButton(key.GetLocalization(), icon: "glyphs/refresh", size: Theme.MainButtonText).Named("rematch")
                    .WithSmallLine(offer.Args.table is { } table ? WaitingRoomUI.FormatBet(table) : "", Theme.OnSun, 32),
                MultiplierType.NoMultiplier).Layout(width: 0, flexibleWidth: 3));
    }

    Element Leave() =>
        CreamButton("end_match_leave".GetLocalization(), () => answer(offer.Back), "glyphs/exit").Named("lobby")
            .Hidden(offer.Args.hideBack);

    /// <summary>Makes a button start the next match at that stake. One that the player can't afford is pale, and says so.</summary>
    Element Rematch(Element button, MultiplierType stake) => button
        .With<CanvasGroup>(group => group.Alpha = offer.CanAfford(stake) ? 1 : UnaffordableAlpha)
        .Out<Button>(built => built.OnClick.AddListener(() =>
        {
            if (offer.CanAfford(stake))
                answer(() => offer.Args.newGameAction?.Invoke(stake));
            else
                ToastManager.ShowLocalized("match_cant_rematch", ToastType.Info);
        }));

    Element Countdown() =>
        Pill("dark", IconAndText("glyphs/clock", 30, Theme.Sun, WhiteText("", Theme.BodyText, color: Theme.Sun)))
            .Size(400, 56).At(Vector2.One, pivot: Vector2.One).Named("countdown").Out<TextLabel>(label => countdownText = label);
}
