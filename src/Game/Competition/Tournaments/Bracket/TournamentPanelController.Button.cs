using Harbinet.Competition;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Tournament;

/// <summary>The one main button, which joins, plays, collects or leaves.</summary>
public sealed partial class TournamentPanelController
{
    const string Coupon = "<size=120%><sprite name=\"SeasonalCoupon\"></size>";

    static readonly string HasShownCouponExplanation = Preferences.Everywhere("HasShownCouponExplanation");

    ButtonAction action;

    enum ButtonAction { Subscription, Play, Redeem, Concluded }

    public void OnPlayPressed()
    {
        switch (action)
        {
            case ButtonAction.Subscription:
                Subscribe();
                break;
            case ButtonAction.Play:
                JoinTournament();
                break;
            case ButtonAction.Redeem:
                OnRedeemTournamentClicked();
                break;
            default:
                ServiceLocator.NavigationSystem.NavigateImmediate(MultiTournamentSceneController.SceneName);
                break;
        }
    }

    public void JoinTournament()
    {
        if (tournamentManager.GameTable is not { } table || FundsController.ShouldShowNotEnoughCurrenciesPopup(table, sceneName))
            return;
        MoveTitle(shown: false);
        table.TableTemplate = ServiceLocator.MultiTournamentManager.ConfigOrPackaged.tableTemplate;
        tournamentManager.AnimationShown.IsSet = false;
        ServiceLocator.AnalyticsWrapper.TournamentMatchStart();
        ServiceLocator.NavigationSystem.NavigateImmediate(
            WaitingRoomPanelSceneController.SceneName, new WaitingRoomSceneContext(isChooseTableMatch: false)
            {
                GameTable = table, matchType = MatchType.TOURNAMENT, tournamentId = CurrentTournamentId,
            });
    }

    public void OnRedeemTournamentClicked() => PrizeClaim.Run(this, tournamentManager.Redeem, (RedeemTournamentEventDataOutput prize) =>
    {
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            TournamentWonSceneController.SceneName, new TournamentWonContext(CurrentTournamentId, Config.IsGold(), prize.Rewards));
        Init(CurrentTournamentId);
    });

    void Subscribe()
    {
        playButton.Interactable = false;
        MoveTitle(shown: false);
        tournamentManager.Subscribe(() =>
        {
            if (!this.IsPresent())
                return;
            playButton.Interactable = true;
            Init(CurrentTournamentId);
        }, failed: () =>
        {
            playButton.Interactable = true;
            MoveTitle(shown: true);
        });
    }

    void SetupButton(ButtonAction next)
    {
        action = next;
        if (next == ButtonAction.Play)
            tournamentManager.LostShown.IsSet = false;
        // Whoever was still in it is told why it goes no further.
        if (next == ButtonAction.Concluded && tournamentManager.Status is TournamentStatus.SUBSCRIBED or TournamentStatus.PLAYING)
            subtitle.Text = "tournament_concluded".GetLocalization();
        playButton.SceneObject.SetActive(true);
        var hasFunds = next != ButtonAction.Play || FundsController.CheckEnough(tournamentManager.GameTable);
        inviteButton.SetActive(next == ButtonAction.Play && tournamentManager.CanPlayWithFriends);
        matchCostText.SceneObject.SetActive(!hasFunds);
        matchCostText.Text = $"{"tournament_match_cost".GetLocalization()} {tournamentManager.MatchCost} {Coupon}";
        playButtonText.Text = next switch
        {
            ButtonAction.Subscription => Config.Cost < 1 ? "tournament_subscribe".GetLocalization() : WithCost("tournament_play"),
            ButtonAction.Play when !hasFunds => $"{"gather".GetLocalization()} {Coupon}",
            ButtonAction.Play => tournamentManager.MatchCost > 0 ? WithCost("tournament_play") : "tournament_play".GetLocalization(),
            ButtonAction.Redeem => "tournament_redeem".GetLocalization(),
            _ => "abandon".GetLocalization(),
        };
        if (next is ButtonAction.Subscription or ButtonAction.Play)
            ShowExplanationCoupon();
        else
            couponExplanation.SceneObject.SetActive(false);
        if (next != ButtonAction.Concluded && hasFunds)
            ButtonAnimation();
    }

    string WithCost(string key) => $"{key.GetLocalization()}  {tournamentManager.MatchCost} {Coupon}";

    /// <summary>Once on each device.</summary>
    void ShowExplanationCoupon()
    {
        couponExplanation.SceneObject.SetActive(!Preferences.HasKey(HasShownCouponExplanation));
        if (!couponExplanation.SceneObject.ActiveSelf)
            return;
        Preferences.SetInt(HasShownCouponExplanation, 1);
        Tweens.Kill(couponExplanation);
        couponExplanation.LocalScale = Vector3.One;
        couponExplanation.TweenPunchScale(new Vector3(0.15f), 0.4, vibrations: 1, elasticity: 0);
        Tweens.Call(10, () => couponExplanation.TweenScale(0, 0.2)).SetTarget(couponExplanation);
    }

    void ButtonAnimation()
    {
        var face = playButton.Transform;
        Tweens.Kill(face);
        face.LocalScale = Vector3.One;
        new Sequence().Append(face.TweenScale(1.15f, 0.2)).Append(face.TweenScale(1, 0.2)).SetTarget(face);
    }
}
