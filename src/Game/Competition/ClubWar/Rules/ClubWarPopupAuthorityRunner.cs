using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>A rule that may claim the next turn of the war's panel for one popup.</summary>
public interface IEntryPointClubWarHandler : IAuthority
{
    (AuthorityDirective Directive, IClubWarTowerAuthorityResult Result) Execute(IClubWarDataModel dataModel);
}

public interface IClubWarTowerAuthorityResult
{
    /// <summary>The name of the rule's class.</summary>
    string AuthorityAction { get; set; }
}

public class ClubWarTowerAuthorityResult : IClubWarTowerAuthorityResult
{
    public string AuthorityAction { get; set; } = "";
}

public sealed class ClubWarTowerPersonalGoalsAuthorityResult : ClubWarTowerAuthorityResult
{
    public bool isWarEnded;
    public bool hasPrizeToRedeem;
}

/// <summary>
/// Asks the rules on its object and below it, the most important first, until one claims the turn. The panel shows its popup.
/// </summary>
public sealed class ClubWarPopupAuthorityRunner : Component
{
    /// <returns>Nothing when no popup is due.</returns>
    public IClubWarTowerAuthorityResult? Run(IClubWarDataModel dataModel)
    {
        foreach (var authority in GetComponentsInChildren<IEntryPointClubWarHandler>().OrderByDescending(static each => each.Priority))
        {
            var answer = authority.Execute(dataModel);
            if (answer.Directive == AuthorityDirective.Break)
                return answer.Result;
            if (answer.Directive != AuthorityDirective.Continue)
                throw new InvalidOperationException($"Authority '{authority}' returned '{answer}'. expected Continue or Break");
        }

        return null;
    }
}
