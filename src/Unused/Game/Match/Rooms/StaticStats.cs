/// <summary>Counters over every match since the start of the app.</summary>
public static class StaticStats
{
    public static int rezivazos;
    public static int declarations;
    public static int capots;
    public static int dixDeDers;
    public static int suite3;
    public static int suite4;
    public static int suite5;
    public static int carre9;
    public static int carreJ;
    public static int carreAQ;
    public static int callCoinche;
    public static int callSurcoinche;
    public static int callTA;
    public static int callSA;
    public static int attackWin;
    public static int defenseWin;
    public static int takes;

    public static void ResetStats() => SetStats(new int[GetStats().Length]);

    /// <summary>Adds one value to each counter, in their order.</summary>
    public static void UpdateStats(params int[] deltas)
    {
        var stats = GetStats();
        if (deltas.Length != stats.Length)
            throw new ArgumentException($"{deltas.Length} values for {stats.Length} counters.", nameof(deltas));
        SetStats([.. stats.Zip(deltas, (count, delta) => count + delta)]);
    }

    public static int[] GetStats() =>
    [
        rezivazos, declarations, capots, dixDeDers, suite3, suite4, suite5, carre9, carreJ,
        carreAQ, callCoinche, callSurcoinche, callTA, callSA, attackWin, defenseWin, takes,
    ];

    static void SetStats(int[] stats)
    {
        rezivazos = stats[0];
        declarations = stats[1];
        capots = stats[2];
        dixDeDers = stats[3];
        suite3 = stats[4];
        suite4 = stats[5];
        suite5 = stats[6];
        carre9 = stats[7];
        carreJ = stats[8];
        carreAQ = stats[9];
        callCoinche = stats[10];
        callSurcoinche = stats[11];
        callTA = stats[12];
        callSA = stats[13];
        attackWin = stats[14];
        defenseWin = stats[15];
        takes = stats[16];
    }
}
