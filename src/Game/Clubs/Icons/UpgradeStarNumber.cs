using System.Globalization;

namespace Harbinet.Club;

/// <summary>How often the club was first in the horse race. An animation lets the number go up.</summary>
public sealed class UpgradeStarNumber : Component
{
    public TextLabel text = null!;

    public void UpgradeNumber() => text.Text = ServiceLocator.RaceManager.currentClubFirstPlace.ToString(CultureInfo.InvariantCulture);

    protected override void OnStart() =>
        text.Text = ServiceLocator.RaceManager.previousClubFirstPlace.ToString(CultureInfo.InvariantCulture);
}
