namespace Harbinet.Home;

/// <summary>The home as it will be with every feature in its place.</summary>
[Scene("Gallery.Hub")]
sealed class HubGallery : HomePanelScene
{
    protected override HomeParts Parts()
    {
        var home = new HomeParts();
        home.AddTile(10, HomeLook.Tile("violet", "home/tile-events", "Events", "Harvest Fair", null, Status("2 d 4 h")));
        home.AddTile(20, HomeLook.Tile("blue", "home/tile-club", "Club", "The Lanterns", null, Status("340 / 500")));
        home.AddTile(30, HomeLook.Tile("green", "home/tile-race", "Race", "Feed your horse", null, Status("5 h 12 m")));
        home.AddSideButton(HomeSide.Left, 10, HomeLook.SideButton("icons/gift", "23 h 10 m", null, isHot: true));
        home.AddSideButton(HomeSide.Left, 20, HomeLook.SideButton("icons/pass-point", "Pass", null));
        home.AddSideButton(HomeSide.Left, 30, HomeLook.SideButton("home/side-safe", "Safe", null));
        home.AddSideButton(HomeSide.Right, 10, HomeLook.SideButton("icons/gear", "Settings", null));
        home.AddSideButton(HomeSide.Right, 20, HomeLook.SideButton("home/side-news", "News", null));
        home.AddSideButton(HomeSide.Right, 30, HomeLook.SideButton("home/side-friends", "Friends", null));
        home.AddSideButton(HomeSide.Right, 40, HomeLook.SideButton("icons/scroll", "Missions", null));
        home.AddSideButton(HomeSide.Right, 45, HomeLook.SideButton("icons/flame", "5 h 12 m", null, isHot: true));
        home.AddFunSection<SampleFunSection>();
        return home;
    }

    static Element Status(string text) => Pill("dark", WhiteText(text, 27, color: Theme.Sun)).Fill();
}

[Scene("Gallery.Fun")]
sealed class FunGallery : FunScene
{
    protected override void SetUp(FunSceneController screen)
    {
        var holder = screen.SceneObject;
        holder.AddComponent<MinigamesFunSection>();
        holder.AddComponent<SampleFunSection>();
        holder.AddComponent<CollectiblesFunSection>();
        screen.findSections = holder.GetComponents<FunSection>;
    }
}

/// <summary>A section that is new, runs out and has something to say.</summary>
sealed class SampleFunSection : FunSection
{
    readonly DateTime made = ServiceLocator.NowProvider.UtcNow;

    public SampleFunSection() => sectionData = new()
    {
        titleKey = "fun_collections", subTitleKey = "fun_collections_hint", sectionSprite = Sprites.Get("icons/sticker"), hasTimer = true,
        channel = FunSectionData.Channel.Blue,
    };

    public override bool IsLoaded => true;
    public override bool IsActive => true;
    public override DateTime StartDate => made.AddHours(-1);
    public override DateTime EndDate => made.AddDays(3);

    public override int GetNotificationCount() => 2;

    public override IReadOnlyList<HomeNotificationInfo> GetNotifications() =>
        [new(this, "fun_new", sectionData.sectionSprite, NotificationPriority.CollectiblesRedeem)];

    public override void OnSectionPressed() => ToastManager.ShowLocalized(sectionData.subTitleKey, ToastType.Info, 2);
}
