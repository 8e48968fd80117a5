using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>Sends nothing, and answers with nothing after thirty seconds: for trying out how a screen bears a slow server.</summary>
public sealed class TestServerEvent<TInput, TOutput>(Component? sceneInvoker = null, CancellationTokenSource? cancellation = null)
    : ServerEvent<TInput, TOutput>(sceneInvoker, cancellation) where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    public override ServerType ServerType => ServerType.Test;

    public override async Task<TOutput?> SendInternal(string json, string eventName, CancellationToken token)
    {
        using var remark = token.Register(static () => Log.Info("Cancelled"));
        await Frames.RealDelay(DefaultTimeOutSeconds, token);
        return RecordJson.Read<TOutput>("{}");
    }
}
