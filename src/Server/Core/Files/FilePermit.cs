namespace Harbinet.Server;

/// <summary>What an address that takes files says to one that wants to come.</summary>
/// <param name="Id">The id of the place that <see cref="FileStore.Begin"/> has made for it.</param>
/// <param name="Take">A turn for the file when it is whole. If it throws, the file goes again.</param>
public sealed record FilePermit(string Id, Func<ArrivedFile, WebReply> Take)
{
    /// <summary>Larger ones are refused with status 400, since trying again would change nothing.</summary>
    public long Largest { get; init; } = long.MaxValue;

    /// <summary>The file comes in this field of a form. Without one it is the whole body.</summary>
    public string? FormField { get; init; }
}

/// <param name="Head">Its first bytes.</param>
/// <param name="Name">What the sender calls it, for people to read. It is no path here.</param>
public sealed record ArrivedFile(string Id, long Length, byte[] Hash, byte[] Head, string Name);
