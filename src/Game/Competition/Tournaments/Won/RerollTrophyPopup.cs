using Harbinet.Economy;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Tournament;

/// <summary>The cup that was drawn: keep it, or pay for another draw.</summary>
public sealed class RerollTrophyPopup : Component
{
    public TextLabel trophyNameText = null!, trophyOwned = null!, rerollText = null!;
    public CupStand trophyInstance = null!;
    public ContainerEffects effect = null!;
    public Button rerollButton = null!, keepButton = null!;

    TournamentManager currentTournamentManager = null!;
    Action? kept;
    Action<bool, string>? ClosedRerollPopup;

    public static Element Build() => Driven<RerollTrophyPopup>(static popup => PaperPanel(
        Ribbon("tournament_draw_title".GetLocalization()).Size(720, 130).At(new Vector2(0.5f, 1), 0, 4),
        Picture("ui/glow").Size(560, 560).At(new Vector2(0.5f), 0, 90),
        CupStand.Build(290).At(new Vector2(0.5f), 0, -10).Out<CupStand>(stand => popup.trophyInstance = stand),
        Text("", 50, weight: FontWeight.ExtraBold).Bottom(70, 300, 60).Out<TextLabel>(text => popup.trophyNameText = text),
        Text("", 34, Theme.Muted).Bottom(50, 246, 60).Out<TextLabel>(text => popup.trophyOwned = text),
        WideRow(Theme.ButtonGap,
            TealButton("", popup.RerollTrophy, size: 36).Named("draw again").OnlyByClick().Layout(width: 0, flexibleWidth: 1).Do(built =>
                (popup.rerollButton, popup.rerollText) =
                    (built.GetComponent<Button>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!)),
            SunButton("tournament_keep_cup".GetLocalization(), popup.RedeemTrophy).Named("keep").Layout(width: 0, flexibleWidth: 1)
                .Out<Button>(button => popup.keepButton = button)
        ).Bottom(126, 60, 48))).Size(920, 960).With<ContainerEffects>(static it => it.duration = 0.35f)
        .Do(static built => built.GetComponent<RerollTrophyPopup>()!.effect = built.GetComponent<ContainerEffects>()!);

    public void SetTournamentManager(TournamentManager tournament) => currentTournamentManager = tournament;

    /// <param name="kept">Also runs when another popup has come over this one.</param>
    /// <param name="closedRerollPopup">Gets whether another cup was drawn, and which.</param>
    public void Init(string trophyKey, Action kept, Action<bool, string> closedRerollPopup)
    {
        (this.kept, ClosedRerollPopup) = (kept, closedRerollPopup);
        SetEnabled(true);
        trophyInstance.Show(trophyKey, currentTournamentManager.Config.Stars);
        trophyNameText.Text = trophyKey.GetLocalization();
        SetOnwedText(ServiceLocator.RuzuraDeze?.MergedTournaments.Find(cup => cup.id == trophyKey)?.times ?? 0);
        if (Price(Consts.CurrencyTokens) is > 0 and var tokens)
            rerollText.Text = "play_again".GetLocalization(tokens, "<size=140%><sprite name=\"tokens\"></size>");
        else if (Price(Consts.CurrencyCoins) is > 0 and var coins)
            rerollText.Text = "play_again".GetLocalization(coins, "<size=140%><sprite name=\"coins\"></size>");
        // What isn't known can't be agreed to.
        rerollButton.SceneObject.SetActive(currentTournamentManager.ChangeTrophyCost.Length > 0);
        effect.PopUp();
    }

    public void SetOnwedText(int timesWon) =>
        trophyOwned.Text = timesWon < 1 ? "time_tournament_missing_trophy".GetLocalization() : "trophy_owned".GetLocalization(timesWon);

    public void RerollTrophy()
    {
        if (!FundsController.CheckEnough(currentTournamentManager.ChangeTrophyCost))
        {
            ToastManager.ShowLocalized("NotEnoughCurrencyPurchase", ToastType.Info, 3.5f);
            return;
        }

        SetEnabled(false);
        currentTournamentManager.ExtractTrophy(drawn => ClosePopup(true, drawn), isReroll: true, failed: () => SetEnabled(true));
    }

    public void RedeemTrophy()
    {
        SetEnabled(false);
        currentTournamentManager.AssignTrophy(() =>
        {
            kept?.Invoke();
            ClosePopup(false, "");
        }, failed: () => SetEnabled(true));
    }

    public void ClosePopup(bool reroll, string trophyToRerollId)
    {
        if (!this.IsPresent())
            return;
        effect.PopDown(() =>
        {
            SceneObject.SetActive(false);
            ClosedRerollPopup?.Invoke(reroll, trophyToRerollId);
        });
    }

    long Price(string id) => currentTournamentManager.ChangeTrophyCost.Where(cost => cost.id == id).Sum(static cost => cost.amount);

    void SetEnabled(bool enabled) => rerollButton.Interactable = keepButton.Interactable = enabled;
}
