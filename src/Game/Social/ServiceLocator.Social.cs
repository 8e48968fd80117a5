using Harbinet.Sorvel.Friends;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static ISorvelFriends Friends => Kept<NoFriends>();
    public static DuelsDataGetter DuelsDataGetter { get => Kept<DuelsDataGetter>(); set => Keep(value); }
}
