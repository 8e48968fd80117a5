using BalloonSystem;
using Harbinet.ClubWarTower.V2;
using Harbinet.Economy;
using Harbinet.Home;
using R3;

namespace Harbinet.ClubWarTower;

/// <summary>The player's own score, as far as it counts for the chest, and what the chest asks.</summary>
public sealed class ClubWarChestPopupSceneContext : ISceneContext
{
    public int CurrentAmount { get; init; }
    public int MaxAmount { get; init; }
}

/// <summary>Tells what the winner's chest holds, and how the player gets a share in it.</summary>
public sealed class ClubWarChestPopupSceneController : PopupSceneController
{
    public const string SceneName = "ClubWarChestPopup";

    public ClubWarChestController chestController = null!;
    public TextLabel obtainLevelChestText = null!;
    public Transform balloonPosition = null!;

    IDisposable? _subscription;
    ClubWarChestPopupSceneContext? _context;

    public ClubWarChestPopupSceneController() => backBehaviour = BackBehaviour.Custom;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not ClubWarChestPopupSceneContext amounts)
            return;
        _context = amounts;
        _subscription?.Dispose();
        _subscription = ServiceLocator.ClubWarDataModel.GetObservableData(isLoadingVisible: true, startLoad: false).Subscribe(UpdateUi);
    }

    public void UpdateUi(ClubWarData data)
    {
        chestController.Initialize(_context!.CurrentAmount, _context.MaxAmount);
        obtainLevelChestText.Text = "cw_chest_popup_desc3".GetLocalization($"{_context.MaxAmount}\u00A0<sprite=17>");
        BalloonManager.Show(new BalloonParams(balloonPosition, new PrizeContainer(data.FinalChestPreview))
        {
            Orientation = Orientation.Right, ClosureType = ClosureType.FromCode,
        });
    }

    public override BackButtonData GetBackCustomData()
    {
        BalloonManager.Hide();
        return new BackButtonData(BackBehaviour.Default, HomePanelController.SceneName);
    }

    protected override void OnDisable()
    {
        _subscription?.Dispose();
        base.OnDisable();
    }
}

[Scene(ClubWarChestPopupSceneController.SceneName)]
sealed class ClubWarChestScene : PopupScene<ClubWarChestPopupSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(860);

    protected override Element Content(ClubWarChestPopupSceneController popup) =>
        PopupPanel("cw_chest_popup_title".GetLocalization(), popup.Close, false,
            Text("cw_chest_popup_desc1".GetLocalization(), 32, Theme.Muted, wrap: true).Top(84, 92, 60),
            Stage("plum",
                ClubWarChestController.Build(300, 320, 56, 34).At(new Vector2(0.5f), -200)
                    .Out<ClubWarChestController>(chest => popup.chestController = chest),
                Point().At(new Vector2(0.5f), -10, 30).Do(built => popup.balloonPosition = built.Transform)).Fill(44, 190, 44, 190),
            Text("", 36, weight: FontWeight.ExtraBold, wrap: true).Bottom(110, 52, 60)
                .Out<TextLabel>(text => popup.obtainLevelChestText = text));
}
