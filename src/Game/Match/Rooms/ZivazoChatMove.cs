/// <summary>A chat element as it arrives from a seat. A sender of -1 sits at no seat of the match.</summary>
public sealed class ZivazoChatMove(string? text, byte[]? binary, int senderId) : EventArgs
{
    public int SenderID { get; } = senderId;
    public string? Text { get; } = text;
    public byte[]? Binary { get; } = binary;

    public override string ToString() =>
        $"[ZivazoChatMove: SenderID={SenderID}, Text={Text}, Binary={(Binary is null ? "(null)" : Convert.ToBase64String(Binary))}]";
}
