using System.Collections;

namespace Harbinet.App;

/// <summary>The watchdog: turns a step that takes too long into a loading error.</summary>
public sealed class ContactUsAppLoadingOperation : AppLoadingOperation
{
    public int timeoutSeconds;
    public AppLoadingOperation referenceAppLoadingOperation = null!;

    public override void Run() => StartRoutine(Watch());

    IEnumerator Watch()
    {
        yield return ServiceLocator.ReadingTime.Wait(timeoutSeconds, () => referenceAppLoadingOperation.Completed);
        if (!referenceAppLoadingOperation.Completed)
            FailLoading(new AppLoadingOperationException("open app too long", nameof(ContactUsAppLoadingOperation)));
        Completed = true;
    }
}
