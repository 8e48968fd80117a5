namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The cards that a team won together.</summary>
public sealed class TeamCollectedCards(int id) : Zone(id)
{
    public override string ToString() => Print(nameof(TeamCollectedCards));
}
