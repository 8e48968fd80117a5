using Harbinet.Server.Groups;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>
/// A computer club at war. Its blows follow from the group's seed and the clock. They meet the shields of the other club, so all that are
/// due fall, in their order, before anybody reads or does anything: the outcome is the same whether the server ran or not.
/// </summary>
sealed class RivalClub(ContestGroup group, WarTimes times, WarFile rules)
{
    readonly RivalPlayer rival = group.Rivals.First();

    public string Id => rival.Id;

    public static WarClub Enter(ContestGroup group, WarFile rules, ContestGroups groups, string enemy, int league, DateTime paired)
    {
        var (rival, chance) = (group.Rivals.First(), ChanceOf(group, -1));
        var club = groups.ClubOf(rival);
        return new()
        {
            Id = rival.Id, name = club.name, logo = new(club.background, club.shape, club.symbol, league),
            enemy = enemy, entered = paired, paired = paired,
            members =
            [
                .. Enumerable.Range(0, chance.Next(rules.rivals.fewestMembers, rules.rivals.mostMembers + 1)).Select(place =>
                {
                    var member = new RivalPlayer(group, place + 1);
                    var person = groups.PersonOf(member);
                    return new TowerClubWarLeaderboardData
                    {
                        id = member.Id, name = person.name, avatarId = person.avatar,
                        isOwner = place == 0, contribution = WarClub.NewTowers(),
                    };
                }),
            ],
        };
    }

    /// <returns>Whether anything has fallen.</returns>
    public bool CatchUp(WarClub own, WarClub enemy, DateTime now)
    {
        var before = own.blows;
        for (; NextBlow(own) is { } due && due <= now; own.blows++)
            if (due >= own.paired)
                Strike(own, enemy, rival.Gains[own.blows]);
        return own.blows > before;
    }

    public DateTime? NextBlow(WarClub own) => own.blows < rival.Gains.Count ? rival.Gains[own.blows].At : null;

    void Strike(WarClub own, WarClub enemy, Gain gain)
    {
        var chance = ChanceOf(group, own.blows);
        var tower = chance.Next(TowerClubWarResponse.SpecialTower);
        if (times.IsHappyHour(gain.At))
            tower = TowerClubWarResponse.SpecialTower;
        else if (own.ShieldsAt(tower, enemy) > 0)
            tower = (tower + 1) % TowerClubWarResponse.SpecialTower;
        var member = own.members[chance.Next(own.members.Count)].contribution;
        own.Throw(enemy, tower, (int)gain.Points, member);

        // It puts up shields once in the war, as soon as a player in its place could.
        if (Array.TrueForAll(own.towers, static status => status.shieldsPurchased == 0)
            && own.IsBehind(enemy) && own.TowerToShield(enemy) is { } shielded)
            own.PutShields(shielded, rules.shields.count, member);
    }

    static Random ChanceOf(ContestGroup group, int blow) => new(unchecked((int)(group.Seed * 31 + blow)));
}
