using System.Numerics;
using Harbinet.Desktop;
using Harbinet.Engine;
using SDL;

namespace Harbinet.Tests;

/// <summary>The tests start this program again, in roles that need a process of their own.</summary>
static class Program
{
    static int Main(string[] args) => args switch
    {
        ["window", .. var options] => GameProgram.Run(options, _ => TwoColours(), wakesServer: false),
        ["shrink"] => GameProgram.Run([], static _ => ShrinkingFoot(), wakesServer: false),
        ["cover", var colour] =>
            GameProgram.Run([], static _ => Thread.Sleep(Timeout.Infinite), wakesServer: false, showCover: () => OneColour(colour)),
        ["settings", var folder] => WriteSettings(folder),
        _ => 0,
    };

    static void OneColour(string colour) => Halves(colour, colour);

    static void TwoColours() => Halves("#FF0000", "#00FF00");

    static void Halves(string left, string right)
    {
        var canvas = SceneObject.Rect("Canvas");
        canvas.AddComponent<Canvas>();
        Half("Left", 0, Color.Hex(left));
        Half("Right", 0.5f, Color.Hex(right));

        void Half(string name, float from, Color color)
        {
            var half = SceneObject.Rect(name, canvas.Transform);
            half.RectTransform!.Stretch();
            half.RectTransform.AnchorMin = new Vector2(from, 0);
            half.RectTransform.AnchorMax = new Vector2(from + 0.5f, 1);
            half.AddComponent<Image>(image => image.Color = color);
        }
    }

    static void ShrinkingFoot()
    {
        var foot = SceneObject.Rect("Foot", SceneObject.Rect("Canvas").AddComponent<Canvas>().Transform);
        foot.RectTransform!.Stretch();
        foot.RectTransform.AnchorMax = new Vector2(1, 0.1f);
        foot.AddComponent<Image>();
        foot.AddComponent<Shrinking>();
    }

    /// <summary>Makes the window lower in the middle of a frame that changes nothing but its foot.</summary>
    sealed unsafe class Shrinking : Component
    {
        int frames;

        protected override void OnUpdate()
        {
            GetComponent<Image>()!.Color = Color.Hex(frames++ % 2 == 0 ? "#FF0000" : "#00FF00");
            if (frames == 20)
            {
                using var windows = SDL3.SDL_GetWindows()!;
                SDL3.SDL_SetWindowSize(windows[0], 400, 400);
                SDL3.SDL_SyncWindow(windows[0]);
            }
            else if (frames == 40)
            {
                Application.Quit();
            }
        }
    }

    static int WriteSettings(string folder)
    {
        Preferences.Open(folder);
        for (var i = 1; ; i++)
        {
            Preferences.SetInt("count", i);
            Preferences.SetString("text", $"number {i}");
            Console.WriteLine(i);
        }
    }
}
