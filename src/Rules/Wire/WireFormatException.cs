namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Something that has no place on the wire: on the way out a programming error, on the way in another player's bad message.
/// </summary>
public sealed class WireFormatException(string message, Exception? innerException = null) : IOException(message, innerException);
