namespace Zivazo;

public sealed partial class ServiceLocator
{
    /// <summary>The signed-in player.</summary>
    public static RuzuraDeze? RuzuraDeze { get => Existing<RuzuraDeze>(); set => Keep(value); }

    public static IRankingsConfig IRankingsConfig => Kept<NoRankings>();
    public static AvatarsBundleConfig AvatarsBundleConfig => Kept<AvatarsBundleConfig>();
}
