namespace Harbinet.Club;

// Requests for ingredients.
public sealed partial class ClubManager
{
    Task LoadCooldowns() => Task.CompletedTask;
}
