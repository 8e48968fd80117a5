using Harbinet.Players;

namespace Harbinet.Server.Players;

/// <summary>The divisions, which follow a player's coins, and the grades of the championship.</summary>
sealed class Ranks : Feature
{
    SerializationDivisionConfig[] divisions = [];
    UserGradeConfig grades = null!;

    public UserGradeConfig Grades => Server.Catalogue.Read<RanksFile>("ranks").grades;

    protected internal override void SetUp(Setup setup)
    {
        (divisions, grades) = Server.Catalogue.Read<RanksFile>("ranks");
        foreach (var (index, division) in divisions.Index())
        {
            if (division.division != index + 1 || division.demotionThreshold > division.promotionThreshold)
                throw Catalogue.Fault(
                    "ranks", $"divisions[{index}]", "divisions count up from 1, and none is lost with more coins than it takes");
            setup.Config("division", $"{division.division}", division);
        }

        setup.Config("league", "default", grades);
        setup.Config("league", "dev", grades);
        setup.On<BalanceChanged>(FollowCoins);
    }

    void FollowCoins(BalanceChanged change)
    {
        if (change.Currency != PlayerKeys.Coins)
            return;
        var data = change.Player.Data;
        data.Set(PlayerKeys.Division, divisions.DivisionByCoins((int)data.Number(PlayerKeys.Division), change.After));
    }

    public bool IsGrade(int league) => grades.leaguesPerEdition.Any(edition => edition.leagues?.Any(grade => grade.id == league) == true);

    sealed record RanksFile(SerializationDivisionConfig[] divisions, UserGradeConfig grades);
}

static class GradeExtension
{
    /// <summary>The player's grade in the championship, by which prizes and limits grow.</summary>
    public static int Grade(this Caller player) => (int)player.Data.Number(PlayerKeys.League);
}
