namespace Zivazo;

public sealed class InventoryGetDataRequest;
