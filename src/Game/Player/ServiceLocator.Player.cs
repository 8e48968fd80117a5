using Harbinet.Competition;
using Harbinet.Emoji;
using Harbinet.Players;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class PlayerLocator
{
    extension(ServiceLocator)
    {
        /// <summary>None before the server has told who the player is.</summary>
        public static IUserManager? UserManager { get => Existing<IUserManager>(); set => Keep(value); }

        /// <summary>The signed-in player.</summary>
        public static RuzuraDeze? RuzuraDeze => ServiceLocator.UserManager?.CurrentUser;

        public static string? UserId => ServiceLocator.RuzuraDeze?.UserId;
        public static string? AnalyticsId => ServiceLocator.RuzuraDeze?.AnalyticsId;

        /// <summary>Completes when the user service has been made.</summary>
        public static Task<RuzuraDeze> RuzuraDezeLoaded => ServiceLocator.UserArrival.Task;

        /// <summary>The grades. They are kept only once they are configured, so that asking early does no harm.</summary>
        public static IRankingsConfig IRankingsConfig => Existing<IRankingsConfig>()
            ?? (ServiceLocator.UserGradeChampionshipDataHandler.GradesConfig is null ? NewGrades() : Keep<IRankingsConfig>(NewGrades()));

        public static DivisionsConfig DivisionsConfig => Kept(static () => new DivisionsConfig(ServiceLocator.MainConfig.divisions, new()));
        public static AvatarsBundleConfig AvatarsBundleConfig => ServiceLocator.AvatarsPack.ConfigOrPackaged;
        public static MedalsBundleConfig MedalsBundleConfig => ServiceLocator.MedalsPack.ConfigOrPackaged;
        [AtStart] public static EmojiManager EmojiManager => Downloader<EmojiManager>(static it => it.bundleGroup = BundleGroup.Emoji);

        /// <summary>Whoever waits goes on when the user service is in its place, not while it is being made.</summary>
        internal static TaskCompletionSource<RuzuraDeze> UserArrival =>
            Kept(static () => new TaskCompletionSource<RuzuraDeze>(TaskCreationOptions.RunContinuationsAsynchronously));

        [AtStart]
        static AvatarsBundleDownloader AvatarsPack =>
            Downloader<AvatarsBundleDownloader>(static it => it.bundleGroup = BundleGroup.Avatars);
        [AtStart]
        static MedalsBundleDownloader MedalsPack =>
            Downloader<MedalsBundleDownloader>(static it => it.bundleGroup = BundleGroup.Medals);
        [AtStart] static OnlineStatusController OnlineStatusController => Attached<OnlineStatusController>();

        static GradeGraphicsConfig GradeGraphics => Kept<GradeGraphicsConfig>();

        static GradesConfig NewGrades() => new(ServiceLocator.UserGradeChampionshipDataHandler, ServiceLocator.GradeGraphics);
    }
}
