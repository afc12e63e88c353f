namespace Plovent.IoC;

/// <summary>
/// Keeps bindings in numbered positions: a new one takes the position freed last, or a new one at the end. Each contract
/// knows its own bindings in that order, so that asking for all of them costs nothing for the thousands of others.
/// </summary>
internal sealed class BindingTable
{
    private readonly Dictionary<Type, Contract> _contracts = [];
    private readonly Stack<int> _freePositions = new();
    private int _count;

    public IBinding? Find(Type type, string? id) => _contracts.TryGetValue(type, out var contract) ? contract.Find(id) : null;

    /// <summary>A copy: what is done with the bindings may change the table.</summary>
    public IBinding[] FindAll(Type type) => _contracts.TryGetValue(type, out var contract) ? [.. contract.InOrder.Values] : [];

    public bool TryAdd(IBinding binding)
    {
        if (!_contracts.TryGetValue(binding.contractType, out var contract))
            _contracts[binding.contractType] = contract = new Contract();
        else if (contract.Find(binding.id) != null)
            return false;

        var position = _freePositions.TryPop(out var freed) ? freed : _count++;
        contract.InOrder.Add(position, binding);
        if (binding.id == null)
            contract.Unnamed = new Entry(position, binding);
        else
            (contract.Named ??= new Dictionary<string, Entry>(StringComparer.Ordinal)).Add(binding.id, new Entry(position, binding));
        return true;
    }

    public bool Remove(Type type, string? id)
    {
        if (!_contracts.TryGetValue(type, out var contract) || contract.Find(id) == null)
            return false;

        var removed = contract.Unnamed;
        if (id == null)
            contract.Unnamed = default;
        else
            contract.Named!.Remove(id, out removed);
        contract.InOrder.Remove(removed.Position);
        _freePositions.Push(removed.Position);
        return true;
    }

    private readonly record struct Entry(int Position, IBinding? Binding);

    private sealed class Contract
    {
        public readonly SortedList<int, IBinding> InOrder = [];
        public Entry Unnamed;
        public Dictionary<string, Entry>? Named;

        public IBinding? Find(string? id)
        {
            if (id == null)
                return Unnamed.Binding;
            return Named != null && Named.TryGetValue(id, out var entry) ? entry.Binding : null;
        }
    }
}
