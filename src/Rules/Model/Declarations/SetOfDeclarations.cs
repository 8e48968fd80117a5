namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>Every declaration made in a game, and the team whose declarations count.</summary>
public sealed class SetOfDeclarations
{
    public SetOfDeclarations() { }

    public SetOfDeclarations(IEnumerable<Declaration> declarations, int teamId)
    {
        if (declarations is null)
            throw new ArgumentException("Declarations must not be null");
        this.declarations = [.. declarations];
        teamID = teamId;
    }

    /// <summary>In order of arrival.</summary>
    public List<Declaration> declarations { get; set; } = [];

    /// <summary>The team whose declarations win; -1 while the best of both are equal.</summary>
    public int teamID { get; set; }

    public List<Declaration> GetDeclarations() => declarations;

    public int GetDeclarationsWinningTeamID() => teamID;

    public List<Declaration> GetDeclarationsByTeamId(int teamId) =>
        declarations.FindAll(declaration => declaration.Declarator % 2 == teamId);

    public void AddDeclarations(IEnumerable<Declaration> added, int winningTeamId)
    {
        declarations.AddRange(added);
        teamID = winningTeamId;
    }
}
