using System.Diagnostics;
using System.Text;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// A program that reads one photograph after the other. Where one can't be read, it says why and ends, as it does once the game has closed
/// its end or is gone.
/// </summary>
/// <param name="program">Has been started to <see cref="Run"/>.</param>
public sealed class PhotographReader(Process program) : IDisposable
{
    /// <summary>With this as its only word, the game's program runs as one.</summary>
    public const string Command = "read-photographs";

    /// <summary>In bytes, beside a game that may need all the rest of an old computer. A telephone's photograph takes 130 MB.</summary>
    const long MostMemory = 200 << 20;

    /// <summary>Nobody else empties it, and a full one would hold the program up.</summary>
    readonly Task<string> said = program.StandardError.ReadToEndAsync();

    /// <returns>The exit code.</returns>
    public static int Run()
    {
        using var game = new BinaryReader(Console.OpenStandardInput());
        using var answer = new BinaryWriter(Console.OpenStandardOutput());
        for (var asked = Task.Run(Hear); ;)
        {
            var encoded = asked.Result;
            // The game sends the next when it has this one's answer. Until then, this hears whether it is still there.
            asked = Task.Run(Hear);
            var reading = new Task<SKBitmap>(() => Texture.Decode(encoded));
            var isRead = BoundedWork.Ends(reading, MostMemory);
            if ((isRead ? reading.Exception?.InnerException!.Message : "It takes too much time or memory.") is { } reason)
            {
                Console.Error.WriteLine(reason);
                return 1;
            }

            using var read = reading.Result;
            answer.Write(read.Width);
            answer.Write(read.Height);
            answer.Write((int)read.ColorType);
            answer.Write((int)read.AlphaType);
            answer.Write(read.GetPixelSpan());
        }

        byte[] Hear()
        {
            try
            {
                return game.ReadBytes(game.ReadInt32());
            }
            catch (EndOfStreamException)
            {
                Environment.Exit(0);
                throw;
            }
        }
    }

    /// <exception cref="InvalidDataException">It is no picture, or takes too much time or memory. The program has ended.</exception>
    internal SKBitmap Read(byte[] encoded)
    {
        try
        {
            using var question = new BinaryWriter(program.StandardInput.BaseStream, Encoding.UTF8, leaveOpen: true);
            question.Write(encoded.Length);
            question.Write(encoded);
            var answer = new BinaryReader(program.StandardOutput.BaseStream);
            var read = new SKBitmap(new SKImageInfo(
                answer.ReadInt32(), answer.ReadInt32(), (SKColorType)answer.ReadInt32(), (SKAlphaType)answer.ReadInt32()));
            answer.BaseStream.ReadExactly(Texture.BytesOf(read));
            return read;
        }
        catch (IOException error)
        {
            var reason = said.Result.Split('\n')[0].Trim();
            throw new InvalidDataException(reason != "" ? reason : "It has ended the program that reads pictures.", error);
        }
    }

    public void Dispose()
    {
        program.StandardInput.Close();
        program.Dispose();
    }
}
