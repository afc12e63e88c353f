using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The single pictures, texts and layers of a list in the order in which they came, to find where two frames differ. Its calls would not
/// do for that: one spark more joins and parts them all over the screen.
/// </summary>
internal sealed class DrawnMarks(DrawList list)
{
    private readonly List<(int Command, int Corner)> _marks = [];

    /// <summary>A number for the place of each mark, by which its like is found quickly.</summary>
    private readonly List<int> _keys = [];

    public void Clear() => _marks.Clear();

    /// <summary>A layer is one mark, at its beginning: a change within it may show anywhere on it.</summary>
    public void Add(int command, int corner = 0) => _marks.Add((command, corner));

    /// <summary>Notes the places of all marks that do not follow each other in both frames alike.</summary>
    public void NoteChanges(DrawnMarks last, ChangedParts changed)
    {
        last.MakeKeys();
        var next = 0;
        for (var mark = 0; mark < _marks.Count; mark++)
        {
            var place = PlaceOf(mark);
            if (place.IsEmpty)
                continue;
            var like = FindLike(mark, KeyOf(place), last, next);
            if (like < 0)
            {
                changed.Add(place);
                continue;
            }
            last.NoteGone(next, like, changed);
            next = like + 1;
        }
        last.NoteGone(next, last._marks.Count, changed);
    }

    private DrawList List => list;

    private static int KeyOf(in SKRect place) => HashCode.Combine(place.Left, place.Top, place.Right, place.Bottom);

    private void MakeKeys()
    {
        _keys.Clear();
        for (var mark = 0; mark < _marks.Count; mark++)
            _keys.Add(KeyOf(PlaceOf(mark)));
    }

    private SKRect PlaceOf(int mark) => list[_marks[mark].Command].PlaceOf(_marks[mark].Corner);

    private void NoteGone(int first, int end, ChangedParts changed)
    {
        for (var mark = first; mark < end; mark++)
            changed.Add(PlaceOf(mark));
    }

    private int FindLike(int mark, int key, DrawnMarks last, int first)
    {
        var keys = CollectionsMarshal.AsSpan(last._keys);
        for (; keys[first..].IndexOf(key) is >= 0 and var ahead; first += ahead + 1)
            if (IsLike(_marks[mark], last.List, last._marks[first + ahead]))
                return first + ahead;
        return -1;
    }

    private bool IsLike((int Command, int Corner) mark, DrawList other, (int Command, int Corner) others)
    {
        var command = list[mark.Command];
        if (command.Kind == DrawKind.Pictures)
            return command.HasPictureOf(mark.Corner, other[others.Command], others.Corner);
        var count = command.Kind == DrawKind.BeginLayer ? list.EndOf(mark.Command) - mark.Command + 1 : 1;
        for (var i = 0; i < count; i++)
            if (!list[mark.Command + i].IsLike(other[others.Command + i]))
                return false;
        return true;
    }
}
