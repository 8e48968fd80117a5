using System.Collections;
using Harbinet.Analytics;

namespace Harbinet.App;

/// <summary>
/// On an object of its own in a screen: measures the frame rate for a while after the screen has opened, reports it, and goes.
/// </summary>
public sealed class PerformanceReportTrigger : Component
{
    const long HighestRate = 60;

    /// <summary>Seconds.</summary>
    public float period = 10, delay = 2;

    float accum;
    float frames;

    public IEnumerator GetAverageFramerate(string scene)
    {
        yield return new WaitForSeconds(delay);
        (accum, frames) = (0, 0);
        yield return new WaitForSeconds(period);
        PerformanceReporter.Instance?.Report(scene, Math.Min((long)(accum / frames), HighestRate));
        Destroy(SceneObject);
    }

    protected override void OnStart()
    {
        if (PerformanceReporter.Instance is null)
            Destroy(SceneObject);
        else
            StartRoutine(GetAverageFramerate(SceneObject.Scene.Name));
    }

    protected override void OnUpdate()
    {
        if (Time.UnscaledDeltaTime <= 0)
            return;
        accum += Time.Scale / Time.UnscaledDeltaTime;
        frames++;
    }

    protected override void OnDisable() => StopAllRoutines();
}
