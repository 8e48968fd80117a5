namespace Zivazo;

/// <summary>Where the server stands in asking the player for a rating.</summary>
public sealed class RateUsV2Notification
{
    public string state = "";
    public string triggerId = "";
    public int iteration;
}
