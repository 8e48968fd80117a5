namespace Harbinet.Tools;

/// <summary>People with empty profiles sit in front of real windows, do what they are told, and tell what they see.</summary>
abstract class PeopleProof(string? pictures, int people = 2) : WindowsProof(people, Mode, pictures)
{
    /// <summary>In place of the windows' table.</summary>
    public const string Mode = "people";

    protected const int Ann = 0, Ben = 1;

    public int Run()
    {
        try
        {
            Play();
            return 0;
        }
        catch (InvalidOperationException failure)
        {
            Say($"FAILED: {failure.Message}", "failed");
            return 1;
        }
        finally
        {
            Dispose();
        }
    }

    protected abstract void Play();

    protected void Arrive(int? people = null)
    {
        var count = people ?? windows.Length;
        server.Start();
        for (var window = Ann; window < count; window++)
            Open(window);
        WaitFor("ready", count);
        for (var window = Ann; window < count; window++)
        {
            Tell(window, window == Ann ? "name Annabel" : "name Benedict");
            Tell(window, "home", "HomePanel");
        }
    }

    protected void CutOff(int window)
    {
        Kill(windows[window]!);
        windows[window] = null;
    }

    /// <summary>For what takes long; the next <see cref="Tell"/> waits for its end.</summary>
    protected void Order(int window, string command) => windows[window]!.StandardInput.WriteLine(command);

    /// <param name="expected">What the person must see by and by.</param>
    protected void Tell(int window, string command, string expected = "", bool isEnd = false, TimeSpan? within = null)
    {
        windows[window]!.StandardInput.WriteLine(command);
        var before = heard.Count;
        var asked = DateTime.UtcNow;
        string Last() => heard.Skip(before).LastOrDefault(line => line.Window == window && line.Word == "sees").Text ?? "";
        try
        {
            WaitUntil($"window {window} to see \"{expected}\" after \"{command}\"", () =>
            {
                if (Last() is { Length: > 0 } sight
                    && (isEnd ? sight.EndsWith(expected, StringComparison.Ordinal) : sight.Contains(expected)))
                    return true;
                if (DateTime.UtcNow - asked < TimeSpan.FromSeconds(2))
                    return false;
                asked = DateTime.UtcNow;
                windows[window]!.StandardInput.WriteLine("look");
                return false;
            }, within ?? TimeSpan.FromSeconds(40));
        }
        catch (InvalidOperationException failure)
        {
            throw new InvalidOperationException($"{failure.Message} It sees: {Last()}", failure);
        }
    }
}
