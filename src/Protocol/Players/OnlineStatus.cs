namespace Zivazo;

/// <summary>Travels as its name.</summary>
public enum OnlineStatus
{
    Ready = 0,
    Playing = 1,
    Offline = 2,
}
