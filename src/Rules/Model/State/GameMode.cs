namespace Harbinet.Zivazo.Core.DataModel;

public enum GameMode : byte
{
    Zivazo = 0,
    Coinche = 1,
}
