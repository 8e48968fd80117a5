using Harbinet.Engine;

namespace Harbinet.Economy;

public sealed class ChestAnimatedTemplate : Component;
