namespace Harbinet.Engine;

/// <summary>What an unpacked picture takes until it is collected. The runtime's collector doesn't see it.</summary>
sealed class DecodedMemory
{
    /// <summary>For all together, since a server chooses how many it shows: some 25 photographs.</summary>
    const long Most = 320_000_000;

    static long taken;
    static long nextCollection;

    readonly long bytes;

    DecodedMemory(long bytes)
    {
        this.bytes = bytes;
        Interlocked.Add(ref taken, bytes);
    }

    ~DecodedMemory() => Interlocked.Add(ref taken, -bytes);

    /// <exception cref="InvalidDataException">Those in use leave no room for it.</exception>
    public static DecodedMemory Take(long bytes)
    {
        if (Lacks(bytes) && Environment.TickCount64 >= nextCollection)
        {
            // Most were on screens that have been closed.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            // A hundred that find no room must not hold up the game a hundred times.
            if (Lacks(bytes))
                nextCollection = Environment.TickCount64 + 2000;
        }

        return !Lacks(bytes) ? new(bytes) : throw new InvalidDataException($"There is no room for another picture of {bytes >> 20} MB.");
    }

    static bool Lacks(long bytes) => Interlocked.Read(ref taken) + bytes > Most;
}
