namespace Harbinet.Home;

public sealed class ChildToEnhance : Component
{
    public Transform? reference;
}
