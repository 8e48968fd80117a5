namespace Zivazo;

public sealed class UserdataGetDataRequest;
