using Harbinet.Economy;

namespace Harbinet.Tournament;

/// <summary>Comforts after a defeat: the prize has grown.</summary>
[Scene(TournamentLoseSceneController.SceneName)]
sealed class TournamentLoseScene : PopupScene<TournamentLoseSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(760);

    protected override Element Content(TournamentLoseSceneController popup) =>
        PopupPanel("tournament_lost_title".GetLocalization(), popup.Close, defeat: true,
            Text("", 42, wrap: true).Top(150, 120, 50).Out<TextLabel>(text => popup.text = text),
            Text("tournament_lost_prize".GetLocalization(), 34, Theme.Muted).Top(50, 300, 60),
            SlotNumberMachineController.Build().At(new Vector2(0.5f, 1), 0, -430).Scaled(1.15f)
                .Do(built => (popup.slotNumberMachine, popup.prizeController) = (built.GetComponent<SlotNumberMachineController>()!,
                    built.GetComponentInChildren<SpinningPrizeNumberController>(includeInactive: true)!)),
            SunButton("continue".GetLocalization(), popup.Close).Named("continue").Bottom(126, 52, 200));
}

public sealed class TournamentLoseSceneController : PopupSceneController
{
    public const string SceneName = "TournamentLosePopup";

    public TextLabel text = null!;
    public SlotNumberMachineController slotNumberMachine = null!;
    public SpinningPrizeNumberController prizeController = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not TournamentLoseContext lost)
            return;
        text.Text = lost.key.GetLocalization();
        slotNumberMachine.Init(lost.isGold, 0, 0, 1, 1);
        prizeController.SpinAnimationToNumber(lost.nextTokens, 3, 0.5f);
    }
}
