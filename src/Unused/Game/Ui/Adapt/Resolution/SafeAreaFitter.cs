using System.Collections;
using System.Globalization;
using Harbinet.Analytics.Events;

namespace Zivazo;

/// <summary>Keeps a camera's picture within the part of the screen that nothing covers: no notch, and no banner.</summary>
public sealed class SafeAreaFitter : Component
{
    /// <summary>A smaller difference isn't worth a new picture.</summary>
    const float Threshold = 0.01f;

    const int FramesToSettle = 3;

    public Camera? camera;

    string CameraName => camera.OrNull()?.Name ?? "NULL_CAMERA";

    /// <param name="pixels">From the screen's lower left corner.</param>
    /// <returns>The same as shares of the screen.</returns>
    public static Rect ConvertSafeAreaToCameraRect(Rect pixels) => new(
        pixels.X / Screen.Width, pixels.Y / Screen.Height, pixels.Width / Screen.Width, pixels.Height / Screen.Height);

    /// <param name="safeArea">In pixels from the screen's lower left corner.</param>
    public void AdjustSafeArea(Rect safeArea)
    {
        if (!camera.IsPresent())
        {
            Tell("AdjustSafeArea", "ERROR - Camera is NULL, cannot adjust safe area", isError: true);
            return;
        }

        var wanted = ConvertSafeAreaToCameraRect(safeArea);
        var current = camera.Rect;
        var (width, height) = (MathF.Abs(wanted.Width - current.Width), MathF.Abs(wanted.Height - current.Height));
        var willAdjust = height > Threshold || width > Threshold;
        Tell("AdjustSafeArea", Format($"Input: x={safeArea.X:F1} y={safeArea.Y:F1} w={safeArea.Width:F1} h={safeArea.Height:F1}, ")
            + $"Normalized: {Describe(wanted)}, Current: {Describe(current)}, "
            + Format($"Diff: w={width:F4} h={height:F4}, WillAdjust: {willAdjust}"));
        if (willAdjust)
            ApplyCameraRect(wanted);
        else
            Tell("AdjustSafeArea", "SKIPPED - Difference below threshold");
    }

    /// <param name="normalized">As shares of the screen.</param>
    public void ApplyCameraRect(Rect normalized)
    {
        if (!camera.IsPresent())
        {
            Tell("ApplyCameraRect", "ERROR - Camera is NULL, cannot apply rect", isError: true);
            return;
        }

        var former = camera.Rect;
        camera.Rect = normalized;
        Tell("ApplyCameraRect", $"Camera rect applied - Old: {Describe(former)}, New: {Describe(normalized)}");
    }

    protected override void OnStart() => StartRoutine(FitOnceSettled());

    IEnumerator FitOnceSettled()
    {
        Tell("Start", "Waiting for frame stabilization (3 frames)");
        for (var frame = 0; frame < FramesToSettle; frame++)
            yield return WaitForEndOfFrame.Instance;
        Tell("Start", "Frame stabilization complete");
        Tell("Start", $"SafeArea: {Describe(Screen.SafeArea)}  Screen resolution: {Screen.Width} x {Screen.Height}");
        AdjustSafeArea(Screen.SafeArea);
    }

    /// <summary>Into the log and to the analytics, where such steps explain wrong pictures on rare devices.</summary>
    void Tell(string step, string text, bool isError = false)
    {
        var message = $"[SAFEAREA][{step}][{CameraName}] {text}";
        if (isError)
            Log.Error(message);
        else
            Log.Info(message);
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(message, "banner"));
    }

    static string Describe(Rect rect) => Format($"x={rect.X:F3} y={rect.Y:F3} w={rect.Width:F3} h={rect.Height:F3}");

    static string Format(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
