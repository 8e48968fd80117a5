using Harbinet.FoundationEngine.DependencyInjection;

namespace Harbinet.FoundationEngine.DependencyInjection
{
    /// <summary>Makes the implementations of the components of a scene.</summary>
    public abstract class CompositionRoot : Component
    {
        /// <param name="bindSelf">Whether the implementation may ask for the component itself.</param>
        public abstract T Get<T>(Component parent, bool bindSelf);

        public abstract T Get<T, TData>(Component parent, TData data, bool bindSelf);
    }
}

namespace Harbinet.Foundation.EngineLifecycle.Internal
{
    /// <summary>The first composition root that is found in the loaded scenes.</summary>
    public static class CachedCompositionRoot
    {
        static CompositionRoot? _Instance;

        public static CompositionRoot? Instance =>
            _Instance.IsPresent() ? _Instance : _Instance = SceneManager.FindComponent<CompositionRoot>();
    }
}
