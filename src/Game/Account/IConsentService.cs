namespace Harbinet.Account;

public interface IConsentService
{
    event Action? ConsentChanged;

    /// <summary>Completes when the player's choices are known.</summary>
    Task Initialize();
}

/// <summary>Stand-in: nothing leaves for anybody else, so there is nothing to ask.</summary>
public sealed class ConsentService : IConsentService
{
    public event Action? ConsentChanged { add { } remove { } }

    public Task Initialize() => Task.CompletedTask;
}
