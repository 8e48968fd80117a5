namespace Harbinet.App;

/// <summary>
/// What decodes a photograph can be led to take all memory, or to end the program. So a program of its own opens what another's server
/// sends, and the game only what that has written anew.
/// </summary>
public static class Photographs
{
    /// <summary>One after the other: a server can send hundreds at once.</summary>
    static readonly TaskFactory Programs = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    /// <returns>What <see cref="Texture.FromBytesInTurn"/> may read.</returns>
    /// <exception cref="InvalidDataException">It is no picture, or takes too much time or memory.</exception>
    public static async Task<byte[]> Plain(byte[] sent)
    {
        if (ChosenServer.Address is null || PackStore.StartTrial is null)
            return sent;
        var written = Programs.StartNew(() => WrittenAnew(sent));
        await Frames.Until(() => written.IsCompleted);
        return await written;
    }

    static byte[] WrittenAnew(byte[] sent)
    {
        using var program = PackStore.StartTrial!(PictureTrial.Photograph);
        // If nobody took what it says, it would wait.
        _ = program.StandardError.ReadToEndAsync();
        using (var into = program.StandardInput.BaseStream)
            into.Write(sent);
        var plain = new MemoryStream();
        program.StandardOutput.BaseStream.CopyTo(plain);
        program.WaitForExit();
        return program.ExitCode == 0 ? plain.ToArray()
            : throw new InvalidDataException($"These {sent.Length} bytes are no picture, or one that takes too much time or memory.");
    }
}
