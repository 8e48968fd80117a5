using Harbinet.Analytics.Events;

namespace Harbinet.Ads;

public interface IAdConsentInitializer;

/// <summary>
/// Puts the listener for consent in place, which must happen before attribution starts, and reports a device that gets no
/// advertisements.
/// </summary>
public sealed class AdConsentInitializer : AppLoadingOperation, IAdConsentInitializer
{
    /// <summary>For the registrar, where it stands before attribution.</summary>
    public static DefaultServiceProvider<IAdConsentInitializer> Provider() => new(static () =>
    {
        if (Services.Exists<IAttributionService>())
            throw new InvalidOperationException("The attribution service should not exist at this point.");
        ConsentHelper.Initialize();
        return new Listening();
    });

    public override void Run()
    {
        if (!ZivazoAdController.HasEnoughMemory)
        {
            Log.Info("[ADV] The ad mediation is not initialised because of low memory.");
            ServiceLocator.Analytics.SendEvent(LogIssue.GetWith($"S:{Application.SystemMemoryMegabytes} G:0", "low_memory"));
        }

        Completed = true;
    }

    sealed class Listening : IAdConsentInitializer;
}
