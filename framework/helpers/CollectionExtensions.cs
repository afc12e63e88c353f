namespace Vessick.Common
{
    public static class ListExtensions
    {
        public static bool AddUnique<T>(this IList<T> list, T item)
        {
            if (list.Contains(item))
                return false;
            list.Add(item);
            return true;
        }

        public static void Swap<T>(this IList<T> list, int index1, int index2) => (list[index1], list[index2]) = (list[index2], list[index1]);

        /// <summary>
        /// All orders of the elements from <paramref name="offset"/> on, made in place: each step gives the same list, and
        /// after the last one it is as it was.
        /// </summary>
        public static IEnumerable<IList<T>> GetPermutations<T>(this IList<T> list, int offset, int length)
        {
            if (length == 1)
            {
                yield return list;
                yield break;
            }
            for (var i = 0; i < length; i++)
            {
                list.Swap(offset, offset + i);
                foreach (var order in list.GetPermutations(offset + 1, length - 1))
                    yield return order;
                list.Swap(offset, offset + i);
            }
        }
    }

    public static class DictionaryExtensions
    {
        /// <summary>Adds what is missing; what is there stays.</summary>
        public static IDictionary<TKey, TValue> AddDictionary<TKey, TValue>(this IDictionary<TKey, TValue> self, IDictionary<TKey, TValue> dictionary)
        {
            foreach (var (key, value) in dictionary)
                self.TryAdd(key, value);
            return self;
        }
    }
}

namespace Harrowdell.Utils
{
    public static class QvExtensions
    {
        public static T RandomItem<T>(this IList<T> list) => list.Count > 0
            ? list[EngineRandom.Range(0, list.Count)]
            : throw new IndexOutOfRangeException("Cannot select a random item from an empty list");

        public static void Shuffle<T>(this IList<T> list)
        {
            for (var i = 0; i < list.Count - 1; i++)
                list.Swap(i, EngineRandom.Range(i, list.Count));
        }
    }
}

namespace Marrowby.Common.Experimental
{
    public static class CollectionUtilities
    {
        public static bool Contains<T>(IEnumerable<T> typeCollection, T typeObject)
        {
            foreach (var element in typeCollection)
                if (element == null ? typeObject == null : element.Equals(typeObject))
                    return true;
            return false;
        }
    }
}
