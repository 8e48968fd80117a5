using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>How long computer players think, in seconds.</summary>
public sealed class BotTimings
{
    public float botMinWaitContract = 3;
    public float botMaxWaitContract = 5;
    public float botMinWaitPlay = 1;
    public float botMaxWaitPlay = 2;

    public float GetMinTimeForPhase(GamePhase phase) => phase == GamePhase.Play ? botMinWaitPlay : botMinWaitContract;

    public float GetMaxTimeForPhase(GamePhase phase) => phase == GamePhase.Play ? botMaxWaitPlay : botMaxWaitContract;
}
