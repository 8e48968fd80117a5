using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.FTUE;

/// <summary>The chest that "FtueRedeemPrizePanel" hands over.</summary>
public sealed record TutorialRedeemPrizeData(ChestV2Context redeemChestData) : ISceneContext
{
    /// <summary>The chest has been opened, and isn't handed over again.</summary>
    public bool IsTaken { get; set; }
}

/// <summary>The guide hands a new player a chest. Whatever the player does here leads to its opening.</summary>
public sealed class TutorialRedeemPrizeSceneController : PanelSceneController
{
    public const string SceneName = "FtueRedeemPrizePanel";
    public const int ChestLeague = 3;

    const string TUTORIAL_COMPLETED_REWARD = "tutorial_completed_reward";

    public Transform balloonTransform = null!;

    TutorialRedeemPrizeData? data;

    public TutorialRedeemPrizeSceneController() => backBehaviour = BackBehaviour.Custom;

    public static void Present(RewardAmount[] rewards)
    {
        var chest =
            new ChestDataConfig { league = ChestLeague, type = ChestBundleData.ChestType.DailyChest, containerType = ContainerType.Chest };
        var opening = new ChestV2Context(chest, new PrizeContainer(rewards)) { AfterRedeemDestSceneName = HomePanelController.SceneName };
        var handover = new TutorialRedeemPrizeData(opening);
        opening.RedeemAction = () => handover.IsTaken = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(SceneName, handover);
    }

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        data = context as TutorialRedeemPrizeData;
        if (data is null)
            Close();
        else if (data.IsTaken)
            ServiceLocator.NavigationSystem.EnqueueNavigation(HomePanelController.SceneName);
        else
            ServiceLocator.CgaController.Wait = true;
    }

    public override BackButtonData GetBackCustomData() =>
        data is null
            ? new(BackBehaviour.Default, HomePanelController.SceneName)
            : new(BackBehaviour.Redirect, ChestV2Context.SceneName, data.redeemChestData);

    /// <summary>The back key leads there too, and doesn't go twice.</summary>
    public void LoadRedeemScene() => Close();

    public void ShowBalloon() =>
        BalloonManager.Show(new BalloonParams(balloonTransform, TUTORIAL_COMPLETED_REWARD.GetLocalization(), balloonWidth: 520)
        {
            ClosureType = ClosureType.Never,
            Orientation = BalloonSystem.Orientation.Right,
            TextSize = TextSize.Normal,
        });

    protected override void OnStart()
    {
        GetComponentInChildren<Celebration>()!.Cheer();
        Tweens.Call(0.4, ShowBalloon).SetTarget(this);
    }
}

[Scene(TutorialRedeemPrizeSceneController.SceneName)]
sealed class FtueRedeemPrizeScene : PanelScene<TutorialRedeemPrizeSceneController>
{
    protected override Element Content(TutorialRedeemPrizeSceneController screen) => Area(
        Celebration.Behind(new(0.5f, 0.5f, 0, 300), new(0.5f, 0.5f, 420, 110)),
        Area(Icon("chests/gold", 520).Named("Face").Out<Image>(static chest => chest.Sprite =
                ServiceLocator.NewChestsManager.GetChestSprite(TutorialRedeemPrizeSceneController.ChestLeague, ChestBundleType.Division)))
            .Size(560, 520).Named("chest").Pressable(screen.LoadRedeemScene).OnEnter()
            .In(new(0.5f, 0.5f, 0, 300), new(0.5f, 0.5f, 420, 110)),
        SunButton("ftue_open_chest".GetLocalization(), screen.LoadRedeemScene, size: Theme.MainButtonText).Named("open").Size(520, 126)
            .In(new(0.5f, 0.5f, 0, -110), new(0.5f, 0.5f, 420, -300)),
        Picture("hosts/odeline-cheering").At(Vector2.Zero, pivot: new Vector2(0.5f, 0)).In(new(0.5f, 0, -310, -4), new(0.5f, 0, -730, -4)),
        Point().In(new(0.5f, 0, -120, 440), new(0.5f, 0, -560, 500)).Do(built => screen.balloonTransform = built.Transform));
}
