using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Runs the world without a window, for tests and tools: frames are stepped, objects found by name, pictures saved.</summary>
public sealed class HeadlessStage : IDisposable
{
    /// <summary>An empty world on a screen of that size.</summary>
    public HeadlessStage(int width = 1080, int height = 1920, float density = 1)
    {
        World.Reset();
        MainThread.Claim();
        Resize(width, height, density);
    }

    public void Resize(int width, int height, float density = 1) => Screen.Resize(width, height, density);

    /// <summary>One frame.</summary>
    public void Step(double seconds = 1 / 60.0) => World.Run(seconds, seconds);

    public void Run(double seconds) => World.Run(seconds);

    /// <summary>The active object of that name; throws when there is none.</summary>
    public SceneObject Find(string name) => SceneManager.FindObject(name)
        ?? throw new ArgumentException($"No object is called '{name}'.", nameof(name));

    /// <summary>Presses and releases the pointer on the middle of the object, as a player would.</summary>
    public void Click(string name) => throw new NotImplementedException(name);

    /// <summary>Drags from the middle of the object by that many screen pixels, y up.</summary>
    public void Drag(string name, Vector2 by, double seconds = 0.2) => throw new NotImplementedException(name);

    /// <summary>The text on the object or below it.</summary>
    public string TextOf(string name) => Find(name).GetComponentInChildren<IText>()?.Text
        ?? throw new ArgumentException($"'{name}' shows no text.", nameof(name));

    public void SavePng(string path) => throw new NotImplementedException(path);

    public void Dispose() => World.Reset();
}
