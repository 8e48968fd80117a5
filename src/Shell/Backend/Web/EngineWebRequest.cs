using System.Runtime.CompilerServices;

namespace Harbinet.ApiClient;

/// <summary>Lets a web request be awaited for the text of its answer.</summary>
public static class EngineWebRequestExtension
{
    public static ConfiguredEngineWebRequestAwaitable SendWebRequestAsync(this WebRequest request) =>
        new(request.Send(), crossExitPlayMode: false);
}

public readonly struct ConfiguredEngineWebRequestAwaitable(WebRequest request, bool crossExitPlayMode)
{
    /// <param name="crossExitPlayMode">Whether to go on even when the game has stopped meanwhile.</param>
    public ConfiguredEngineWebRequestAwaitable ConfigureAwait(bool crossExitPlayMode) => new(request, crossExitPlayMode);

    public EngineWebRequestAwaiter GetAwaiter() => new(request, crossExitPlayMode);
}

public readonly struct EngineWebRequestAwaiter(WebRequest request, bool crossExitPlayMode) : INotifyCompletion
{
    public bool IsCompleted => request.IsDone;

    public void OnCompleted(Action continuation)
    {
        var goesOnAnyway = crossExitPlayMode || !Application.IsPlaying;
        request.ToTask().GetAwaiter().OnCompleted(() =>
        {
            if (goesOnAnyway || Application.IsPlaying)
                continuation();
        });
    }

    /// <exception cref="EngineWebRequestException">No answer came, or one that brings no content: "not modified" too.</exception>
    public string GetResult() => request switch
    {
        { IsDone: false } => throw new InvalidOperationException("The web request is not done."),
        { IsNetworkError: true } => throw new NetworkErrorException("a network error occurred: " + request.Error, request.Cause),
        { StatusCode: >= 300 } =>
            throw new HttpErrorException($"an HTTP error occurred: {request.Error}\n{request.Text}") { ResponseCode = request.StatusCode },
        _ => request.Text,
    };
}

public class EngineWebRequestException(string? message = null, Exception? inner = null) : Exception(message, inner);

public sealed class NetworkErrorException(string? message = null, Exception? inner = null) : EngineWebRequestException(message, inner);

public sealed class HttpErrorException(string? message = null, Exception? inner = null) : EngineWebRequestException(message, inner)
{
    public long ResponseCode { get; init; }
}
