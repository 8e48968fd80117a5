using Harbinet.FTUE;

namespace Harbinet.Home;

/// <summary>The terrace at dusk: the game's name, the tiles, buttons down both sides, and the hosts.</summary>
[Scene(HomePanelController.SceneName)]
class HomePanelScene : PanelScene<HomePanelSceneController>
{
    protected virtual HomeParts Parts() => HomeParts.Gather();

    protected override Element Content(HomePanelSceneController screen)
    {
        var parts = Parts();
        var adapter = new HomeLayoutParts();
        parts.BuildResidents(screen.SceneObject);
        return Area(
            GarlandCustomization.Build(),
            Picture("table/logo").With<SpriteSubstitutionCustomization>(static it => it.imageName = "logo")
                .In(new(0.5f, 0.5f, 0, 672, 0.72f), new(0.5f, 1, 0, -82, 0.46f)),
            Area(
                Host("hosts/odeline-pointing").In(new(0.5f, 0, -300, 110, 0.66f), new(0.5f, 0, -780, 40, 0.72f)),
                Host("hosts/fernand-cards").Named("fernand").In(new(0.5f, 0, 300, 110, 0.66f), new(0.5f, 0, 790, 40, 0.72f))
            ).Named("hosts").Do(built => adapter.Hosts = built),
            Area(
                PlayTile.Build().With<HomeChooseTableCustomization>().Out<PlayTile>(tile => adapter.Play = tile),
                Area([.. parts.Tiles]).Named("tiles").With<GridLayoutGroup>(grid => adapter.Tiles = grid),
                Area(FirstStepsTile.Build()).Named("third-row").With<GridLayoutGroup>(grid => adapter.ThirdRow = grid)
            ).Size(0, 0).In(new(0.5f, 0.5f, 0, 508), new(0.5f, 0.5f, 0, 288)).With<HomeContainerAdapter>(it =>
                (it.playTile, it.mainLayout, it.thirdRowLayout, it.hosts) = (adapter.Play, adapter.Tiles, adapter.ThirdRow, adapter.Hosts)),
            Area().With<PerformanceReportTrigger>(),
            Side(HomeSide.Left, parts, () => adapter.Hosts.Transform.GetChild(0)),
            Side(HomeSide.Right, parts, () => adapter.Hosts.Transform.GetChild(1)),
            FunHomeButton.Build(parts.BuildFunSections).In(new(0.5f, 0.5f, 428, -540, 0.9f), new(1, 0, -140, 250, 0.76f))
                .Out<FunHomeButton>(castle => castle.standIn = adapter.Hosts.Find("fernand")),
            Area().Named("checks").With<AuthorityRunner>()
                .With<HomePanelController>(static it =>
                    it.onEnteringHomePanelAuthority = it.onClosingHomePopupAuthority = it.GetComponent<AuthorityRunner>()!)
                .Do(checks => parts.BuildChecks(CheckPlace.Home, checks)));
    }

    static Element Host(string picture) => Picture(picture).At(Vector2.Zero, pivot: new Vector2(0.5f, 0));

    static Element Side(HomeSide side, HomeParts parts, Func<Transform> host)
    {
        var isLeft = side == HomeSide.Left;
        return Area([.. parts.SideButtons(side)]).Named($"{side} buttons")
            .With<GridLayoutGroup>(grid =>
            {
                (grid.CellSize, grid.Constraint) = (HomeLook.SideButtonSize, GridConstraint.FixedColumnCount);
                (grid.StartCorner, grid.ChildAlignment) =
                    isLeft ? (GridCorner.UpperLeft, ChildAlignment.UpperLeft) : (GridCorner.UpperRight, ChildAlignment.UpperRight);
            })
            .With<SideColumn>(column => (column.isLeft, column.host) = (isLeft, host().GetComponent<Image>()))
            .With<TopTabsController>(tabs => tabs.hidePosition = isLeft ? -380 : 380);
    }

    sealed class HomeLayoutParts
    {
        public SceneObject Hosts = null!;
        public PlayTile Play = null!;
        public GridLayoutGroup Tiles = null!, ThirdRow = null!;
    }
}
