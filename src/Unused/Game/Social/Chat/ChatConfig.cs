namespace Harbinet.Social;

public enum ChatContentType
{
    IMAGE = 0,
    TEXT = 1,
    MIXED = 2,
}

/// <summary>One page of the quick chat in a match.</summary>
public sealed class ChatConfig
{
    public float preferredWidth;
    public string Category = "";
    public ChatContentType contentType = ChatContentType.IMAGE;

    /// <summary>The keys of the phrases.</summary>
    public string[] words = [];
}

public sealed class ChatConfigs
{
    public ChatConfig[] chatConfigs = [];
}
