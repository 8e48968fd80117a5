/*
 * Shows a developers' panel over a room picture and a portrait. Content hangs the Overlay on the
 * portrait, and while the Overlay is enabled its Draw method listens to DeveloperPanel.Drawing and
 * issues the whole panel anew on each call. The chosen level, the stack trace switch and the
 * scroll position therefore live in fields, which carry them from one drawing to the next.
 */
using System.Collections;
using Harbinet.Foundation.Async;

namespace Harbinet.FoundationEngine;

/// <summary>The developers' overlay over a screen: buttons that start work, and the log.</summary>
[Scene("Gallery.Developer")]
sealed class DeveloperGallery : ScreenScene
{
    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        Portrait("bob", "Nour", size: 320).At(new Vector2(0.5f, 0.5f)).With<Overlay>());

    sealed class Overlay : Component
    {
        static readonly LogLevel[] Filters = [LogLevel.Info, LogLevel.Warning, LogLevel.Error];

        LogLevel filter = LogLevel.Info;
        bool showStackTraces;
        float scrolled;

        protected override void OnEnable()
        {
            DevGUI.LogOnScreenEnabled = true;
            DeveloperPanel.Drawing += Draw;
        }

        /// <summary>
        /// Mirrors OnEnable: a handler left on the event would go on drawing for a component that
        /// is switched off.
        /// </summary>
        protected override void OnDisable()
        {
            DeveloperPanel.Drawing -= Draw;
            DevGUI.LogOnScreenEnabled = false;
        }

        void Draw()
        {
            DevGUI.Label("{0} on {1}, {2} x {3}, {4}", Application.Version, Application.Platform,
                Screen.Width, Screen.Height, OrientationManager.CurrentOrientation);
            using (new DevGUI.EnabledScope())
            using (DeveloperPanel.Row())
            {
                DevGUI.Button("Turn the picture", () => Transform.TweenRotation(Transform.LocalRotation + 360, 0.6));
                DevGUI.Button("Ask slowly", () => PromiseRoutine.ToPromise(Wait(), this));
                DevGUI.Button("Fail", Fail);
            }

            using (DeveloperPanel.Row())
            {
                // Works as a radio group because filter is compared afresh for each toggle. With
                // Warning chosen, a click on Info sets filter to Info, so the Warning toggle that
                // follows is already passed false. Switching off the chosen level assigns nothing,
                // and one level stays chosen.
                foreach (var level in Filters)
                    if (DeveloperPanel.Toggle(level.ToString(), filter == level))
                        filter = level;
                showStackTraces = DeveloperPanel.Toggle("Stack traces", showStackTraces);
            }

            DevGUI.LogArea(
                new Rect(0, 0, Screen.Width, Screen.Height * 0.3f), new DevGUI.LogAreaParams(filter, 50, showStackTraces), ref scrolled);
        }

        /// <summary>
        /// Throws before a Promise exists, so the caller gets the exception from the call itself
        /// and not a rejected promise.
        /// </summary>
        static Promise Fail() => throw new IOException("The server has no such table.");

        static IEnumerator Wait()
        {
            yield return new WaitForSeconds(1.5);
        }
    }
}
