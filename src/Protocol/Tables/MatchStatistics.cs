using System.Reflection;

namespace Zivazo;

/// <summary>What the local player and the team achieved in one match, counted deal by deal.</summary>
public sealed class MatchStatistics
{
    public static IReadOnlyList<FieldInfo> Counters { get; } = typeof(MatchStatistics).GetFields();

    // What was achieved in the deals.
    public int rezivazos;
    public int declarations;
    public int capots;
    public int general;
    public int dixDeDers;
    public int personalDixDeDers;

    // Declarations of the local team.
    public int suite3;
    public int suite4;
    public int suite5;
    public int carre9;
    public int carreJ;
    public int carreAQ;

    // Contracts.
    public int callCoinche;
    public int callSurcoinche;
    public int attackWin;
    public int defenseWin;
    public int declareContract;
    public int atoutHearts;
    public int atoutClubs;
    public int atoutSpade;
    public int atoutDiamonds;

    // Deals and tricks.
    public int playManches;
    public int wonTricks;
    public int takeTrumpTen;
    public int takeTrumpQueen;
    public int takeTrumpKing;

    // Deals won, by trump.
    public int manchesWinTrumpHearts;
    public int manchesWinTrumpDiamonds;
    public int manchesWinTrumpSpades;
    public int manchesWinTrumpClubs;
}
