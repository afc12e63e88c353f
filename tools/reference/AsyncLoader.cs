/*
 * Runs a set of loadables at once and looks to its caller like a single loadable. Initialize fills
 * the table of pending loadables, Load starts them with this object's own handlers, and those
 * handlers update or empty the table as reports come in. Initialize must come before Load, and
 * again after CancelLoad, which empties the table.
 */
namespace Plovent.Framework
{
    /// <summary>Marks a loadable that runs several others at the same time.</summary>
    public interface IAsyncLoader : IAsyncLoadable;
}

namespace Plovent.Implementation
{
    /// <summary>Runs loadables side by side, reports their mean progress and completes with the last of them.</summary>
    public class AsyncLoader : IAsyncLoader
    {
        private readonly Dictionary<IAsyncLoadable, float> _pendingLoadables = [];
        private Action<IAsyncLoadable, float>? _onProgress;
        private Action<IAsyncLoadable>? _onComplete;
        private int _totalLoadables;

        public virtual void Initialize(IAsyncLoadable[] loadables)
        {
            _pendingLoadables.Clear();
            foreach (var loadable in loadables)
                _pendingLoadables[loadable] = 0;
            _totalLoadables = _pendingLoadables.Count;
        }

        public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
        {
            _onProgress = onProgress;
            _onComplete = onComplete;
            // The keys are copied because a loadable may complete inside its own Load call, and
            // OnComplete then removes it from the table.
            foreach (var loadable in _pendingLoadables.Keys.ToArray())
                loadable.Load(OnProgress, OnComplete);
        }

        public virtual void CancelLoad()
        {
            foreach (var loadable in _pendingLoadables.Keys.ToArray())
                loadable.CancelLoad();
            _pendingLoadables.Clear();
            _totalLoadables = 0;
            _onProgress = null;
            _onComplete = null;
        }

        protected virtual void OnProgress(IAsyncLoadable loadable, float progress)
        {
            if (!_pendingLoadables.ContainsKey(loadable))
                return;
            _pendingLoadables[loadable] = progress;
            // A finished loadable counts as 1. With four loadables, one done and the others at
            // 0.5, 0.25 and 0, this gives (4 - 3 + 0.75) / 4 = 0.4375.
            _onProgress?.Invoke(this, (_totalLoadables - _pendingLoadables.Count + _pendingLoadables.Values.Sum()) / _totalLoadables);
        }

        protected virtual void OnComplete(IAsyncLoadable loadable)
        {
            // Remove returns false for a second report from the same loadable, so completion is
            // told once.
            if (_pendingLoadables.Remove(loadable) && _pendingLoadables.Count == 0)
                _onComplete?.Invoke(this);
        }
    }
}
