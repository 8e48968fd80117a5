using System.Reflection;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>What the client reports about a finished match. The field names are the keys on the wire, in this order.</summary>
public sealed class CloudOpsMatchResult
{
    public MatchResult result;
    public int rezivazos;
    public int declarations;
    public int capots;
    public int general;
    public int dixDeDers;
    public int personalDixDeDers;
    public int suite3;
    public int suite4;
    public int suite5;
    public int carre9;
    public int carreJ;
    public int carreAQ;
    public int callCoinche;
    public int callSurcoinche;
    public int attackWin;
    public int defenseWin;
    public int totalPoints;
    public int oppositeTeamTotalPoints;
    public int declareContract;
    public int atoutHearts;
    public int atoutClubs;
    public int atoutSpade;
    public int atoutDiamonds;
    public int playManches;
    public int wonTricks;
    public int takeTrumpTen;
    public int takeTrumpQueen;
    public int takeTrumpKing;
    public int manchesWinTrumpHearts;
    public int manchesWinTrumpDiamonds;
    public int manchesWinTrumpSpades;
    public int manchesWinTrumpClubs;

    static readonly FieldInfo[] Fields = typeof(CloudOpsMatchResult).GetFields(BindingFlags.Public | BindingFlags.Instance);

    /// <summary>The values of the fields that a match's statistics have too.</summary>
    public IEnumerable<int> Counters() => MatchStatistics.Counters.Select(counter => (int)Namesake(counter).GetValue(this)!);

    /// <summary>Takes over every counter of the match under its own name.</summary>
    public void SetStatistics(MatchStatistics statistics)
    {
        foreach (var counter in MatchStatistics.Counters)
            Namesake(counter).SetValue(this, counter.GetValue(statistics));
    }

    public override string ToString() => string.Join(", ", Fields.Select(field =>
        (field.Name == nameof(oppositeTeamTotalPoints) ? " " : "") + $"{field.Name}: {field.GetValue(this)}"));

    static FieldInfo Namesake(FieldInfo counter) =>
        typeof(CloudOpsMatchResult).GetField(counter.Name) ?? throw new MissingFieldException(nameof(CloudOpsMatchResult), counter.Name);
}
