namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>What a game is built from. The same initializer gives the same deal on every client.</summary>
public sealed class GameInitializer
{
    public GameInitializer() { }

    public GameInitializer(MatchState matchState, int randomSeed, GameMode gameMode, int numberOfPlayers)
    {
        this.matchState = matchState;
        this.randomSeed = randomSeed;
        this.gameMode = gameMode;
        this.numberOfPlayers = numberOfPlayers;
    }

    public int numberOfPlayers { get; set; }
    public GameMode gameMode { get; set; }
    public int randomSeed { get; set; }
    public MatchState? matchState { get; set; }

    public override string ToString() => $"[GameInitializer: {numberOfPlayers} players, {gameMode}, randomSeed = {randomSeed}]";
}
