using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Turns a valid move into its state changes, one at a time: apply each before asking for the next,
/// since the next is computed from the state that the earlier ones left.
/// </summary>
public interface IActionExecutor : IActionVisitor<IEnumerable<IGameStateChange>>;
