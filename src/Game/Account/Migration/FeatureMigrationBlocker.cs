using Harbinet.Competition;
using Harbinet.Home;

namespace Harbinet.App;

/// <summary>For a feature that also closes while accounts are being moved.</summary>
public class FeatureMigrationBlocker : FeatureBlocker
{
    public override bool IsFeatureEnabled => base.IsFeatureEnabled && !MigrationBlocker.IsFeatureBlocked(BlockType.General);
}

/// <summary>Members keep their club while clubs are closed to others.</summary>
public sealed class ClubBlocker : FeatureMigrationBlocker
{
    public override bool IsFeatureEnabled => base.IsFeatureEnabled || ServiceLocator.ClubManager.IsMyClubExistent;
}

public sealed class HorseRaceBlocker : FeatureMigrationBlocker
{
    public override bool IsFeatureEnabled => base.IsFeatureEnabled && ServiceLocator.RaceManager.hrConfig.IsRaceStarted;
}
