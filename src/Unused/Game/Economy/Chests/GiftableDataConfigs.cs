namespace Harbinet.Economy;

public record BaseGiftableDataConfig(ContainerType ContainerType);

public sealed record DivisionChestDataConfig(ContainerType ContainerType, int Division) : BaseGiftableDataConfig(ContainerType);

public sealed record SuperTableChestDataConfig(ContainerType ContainerType) : BaseGiftableDataConfig(ContainerType);

public sealed record PacketDataConfig(ContainerType ContainerType) : BaseGiftableDataConfig(ContainerType);

public sealed record GiftDataConfig(ContainerType ContainerType, string GiftName) : BaseGiftableDataConfig(ContainerType);
