using R3;

namespace Harbinet.MiniGames;

/// <summary>How plinko is played, and the odds.</summary>
[Scene(SceneName)]
sealed class NewPlinkoInfoScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "NewPlinkoInfoPopup";

    protected override PopupShape? Shape => GameInfo.Shape;

    protected override Element Content(PopupSceneController popup) =>
        GameInfo.Build(popup, "plinko_event_title", "plinko", [NewPlinkoDataModel.EnergyForBall],
            Icon("icons/plinko-energy", 140), Icon("plinko/start", 150), Icon("chests/gold", 150));
}

[Scene(NewPlinkoEnergyPopupViewController.SceneName)]
sealed class NewPlinkoEnergyScene : PopupScene<NewPlinkoEnergyPopupViewController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(1180);

    protected override Element Content(NewPlinkoEnergyPopupViewController popup) =>
        PopupPanel("plinko_energy".GetLocalization(), popup.Close, false,
            Row(36,
                Area().Layout(190, 180).Do(built => (popup.header, popup.shieldSocket) = (built, built.Transform)),
                IconAndText("icons/plinko-energy", 130, null,
                    Text("", 76, weight: FontWeight.ExtraBold).Out<TextLabel>(label => popup.energyPointAmount = label))
            ).Top(200, 90, 60),
            Step(0, Icon("icons/cards", 130)), Step(1, Icon("icons/plinko-energy", 130)),
            Step(2, Icon("icons/plinko-ball", 130), text => popup.infoPopupStep3Text = text),
            SunButton("got_it".GetLocalization(), popup.Close, size: Theme.MainButtonText).Named("ok").Bottom(126, 52, 160));

    static Element Step(int index, Element picture, Action<TextLabel>? take = null) => Well(
        picture.At(new Vector2(0, 0.5f), 110, 0, new Vector2(0.5f)),
        Text($"plinko_energy_info_popup_{index + 1}".GetLocalization(), 34, align: TextAlignment.CapitalLeft, wrap: true)
            .Fill(220, 10, 30, 10).Out<TextLabel>(label => take?.Invoke(label))
    ).Top(190, 304 + index * 206, 54);
}

/// <summary>Tells how much energy a table gives, and what that is good for.</summary>
public sealed class NewPlinkoEnergyPopupViewController : PopupSceneController
{
    public const string SceneName = "NewPlinkoEnergyInfoPopup";

    const string _infoPopupStep3Key = "plinko_energy_info_popup_3";

    public NewPlinkoDataModel newPlinkoDataModel = ServiceLocator.PlinkoDataModel;
    public TextLabel energyPointAmount = null!, infoPopupStep3Text = null!;
    public Transform shieldSocket = null!;

    /// <summary>The table's shield.</summary>
    public SceneObject header = null!;

    IDisposable? _disposable;
    GameTableCombinationDataContext? _context;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        _context = sceneContext as GameTableCombinationDataContext;
        _disposable?.Dispose();
        _disposable = newPlinkoDataModel.PlinkoData.OfType<INewPlinkoClientData, NewPlinkoPlayableData>()
            .Select(data => (
                Energy: data.TableRewards.Find(reward => reward.shortCode == _context?.Table?.ShortCode)?.reward.amount ?? 0,
                Most: data.MaxPartialPlinkoPlay))
            .DistinctUntilChanged()
            .Subscribe(now => FillGraphics(now.Energy, _context?.Table, now.Most));
    }

    public void FillGraphics(long energyPoint, GameTable? tableGraphic, long maxPartialAmount)
    {
        shieldSocket.Clear();
        if (tableGraphic is not null)
            shieldSocket.Build(TableHeader.Of(tableGraphic));
        header.SetActive(tableGraphic is not null);
        energyPointAmount.Text = $"+{CoreEngineFormatter.FormatNumber(energyPoint)}";
        infoPopupStep3Text.Text = _infoPopupStep3Key.GetLocalization(maxPartialAmount);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _disposable?.Dispose();
    }
}
