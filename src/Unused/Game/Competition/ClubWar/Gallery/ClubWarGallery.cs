namespace Harbinet.ClubWarTower;

/// <summary>The way to the older war, which is fought at tables of its own, and to its lesson by day and by night.</summary>
[Scene("Gallery.ClubWar")]
sealed class ClubWarGallery : ScreenScene
{
    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    protected override Element Content() => Area(
        Backdrop("table/home"),
        Column(40,
            Picture("war/event-card").Size(900, 420).Named("older war").With<ClubWarSpecialEvent>()
                .Pressable<ClubWarSpecialEvent>(static card => card.OnClick()),
            SunButton("By day", static () => OpenLesson(isByNight: false)).Layout(900, 120).Named("lesson by day"),
            TealButton("By night", static () => OpenLesson(isByNight: true)).Layout(900, 120).Named("lesson by night")
        ).Size(900, 760).At(new Vector2(0.5f)));

    /// <summary>Only this game's copy of the settings changes.</summary>
    static void OpenLesson(bool isByNight)
    {
        ServiceLocator.MainConfig.towerClubWar.isShadowWarEnabled = isByNight;
        Navigation.NavigateImmediate(ClubWarTowerTutorialController.NameOfSkin);
    }
}
