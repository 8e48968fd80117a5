namespace Zivazo;

/// <summary>A change of league is told by the grades' own screens; this only keeps its place in the order.</summary>
public sealed class NewLeagueAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.NextLeague;

    public AuthorityDirective Execute(EnterPanel entryPoint) => AuthorityDirective.Continue;
}
