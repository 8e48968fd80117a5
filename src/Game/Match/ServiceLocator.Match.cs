/*
 * Adds the services of a match to ServiceLocator as static extension properties, so that callers
 * read them as if that class declared them, while the static using lets the code here call its
 * helpers by their bare names.
 */
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class MatchLocator
{
    extension(ServiceLocator)
    {
        // This one needs a factory because the constructor takes the time table model, which the
        // lambda fetches from the locator.
        public static GameTableCollection GameTableCollection =>
            Kept(static () => new GameTableCollection(ServiceLocator.TimeTableDataModel));
        // The table is state inside this object, so the code that sets it and RealMatchCloudOps,
        // which reads it, must share one instance.
        public static GameTableProvider GameTableProvider => Kept<GameTableProvider>();
        public static TableGraphicConfig TableGraphicConfig => Kept<TableGraphicConfig>();
        [AtStart] public static TimeTableDataModel TimeTableDataModel => Attached<TimeTableDataModel>();
        [AtStart]
        public static TimeTableBundleDownloader TimeTableBundleDownloader =>
            Downloader<TimeTableBundleDownloader>(static it => it.bundleGroup = BundleGroup.TimeTable);
        public static SuperTableDataGetter SuperTableDataGetter => Kept<SuperTableDataGetter>();
        public static FestivalDataGetter FestivalDataGetter => Kept<FestivalDataGetter>();
        public static ExternalSchedulesDataGetter ExternalSchedules => Kept<ExternalSchedulesDataGetter>();
        public static GameConfig GameConfig => Kept<GameConfig>();
        public static MatchmakingController MatchmakingController => Attached<MatchmakingController>();
        [AtStart] public static MatchRejoinDataModel MatchRejoinDataModel => Attached<MatchRejoinDataModel>();
        [AtStart] public static MatchHandIn MatchHandIn => Attached<MatchHandIn>();
        public static IZivazoGameContext GameContext => Kept<ZivazoGameContext>();
    }
}
