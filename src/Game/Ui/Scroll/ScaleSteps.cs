using System.Collections;
using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Ui;

/// <summary>Routines that bring elements to another size, as lists do with the one in their middle.</summary>
public static class ScaleSteps
{
    /// <summary>Brings each element to its own scale in the same time; within the first step when there is no time.</summary>
    public static IEnumerator ScaleAll(IReadOnlyList<Transform> elements, IReadOnlyList<Vector3> targets, float seconds)
    {
        var starts = elements.Select(static element => element.LocalScale).ToArray();
        for (var progress = 0f; progress < 1 && seconds > 0;)
        {
            progress += Time.DeltaTime / seconds;
            var share = Math.Clamp(progress, 0, 1);
            for (var i = 0; i < starts.Length; i++)
                if (elements[i].IsPresent())
                    elements[i].LocalScale = Vector3.Lerp(starts[i], targets[i], share);
            yield return null;
        }

        for (var i = 0; i < starts.Length; i++)
            if (elements[i].IsPresent())
                elements[i].LocalScale = targets[i];
    }
}
