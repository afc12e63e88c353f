/*
 * Queues offers and remembers the one handed out last. HasOffer peeks without removing, so the
 * same offer comes back until DequeueOffer drops it.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.Offers;

/// <summary>The offers whose panels were asked for, in that order.</summary>
public class OfferManager
{
    private readonly Queue<IOffer> _offerQueue = new();
    private IOffer? _lastConfiguredOffer;

    public void AddToQueue(params IOffer[] offers) => Array.ForEach(offers, _offerQueue.Enqueue);

    public void DequeueOffer()
    {
        // With an empty queue nothing changes, not even the last configured offer.
        if (_offerQueue.TryDequeue(out _))
            _lastConfiguredOffer = null;
    }

    /// <summary>Whoever asks is going to show it.</summary>
    public bool HasOffer([NotNullWhen(true)] out IOffer? offer)
    {
        // On an empty queue TryPeek writes null, which also forgets the offer handed out before.
        _offerQueue.TryPeek(out _lastConfiguredOffer);
        return HasLastConfiguredOffer(out offer);
    }

    public bool HasLastConfiguredOffer([NotNullWhen(true)] out IOffer? offer) => (offer = _lastConfiguredOffer) is not null;

    public void ClearQueue() => _offerQueue.Clear();

    public override string ToString() => string.Join('\n', _offerQueue.Select(static offer => offer.instanceId));
}
