using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Finds where a class keeps its fields, so that they are read and written in place: reflection would box every number,
/// and the autosave goes through thousands of them a second.
/// </summary>
internal static class FieldOffsets
{
    /// <summary>The distance of each field from the object's first field, in bytes. A struct is measured in its boxed form.</summary>
    public static int[] Of(Type type, FieldInfo[] fields)
    {
        var offsets = new int[fields.Length];
        if (fields.Length == 0) return offsets;

        var measure = new DynamicMethod("Measure", typeof(void), [typeof(object), typeof(int[])], typeof(FieldOffsets).Module, skipVisibility: true);
        var code = measure.GetILGenerator();
        for (var i = 0; i < fields.Length; i++)
        {
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Ldc_I4, i);
            code.Emit(OpCodes.Ldarg_0);
            if (type.IsValueType) code.Emit(OpCodes.Unbox, type);
            code.Emit(OpCodes.Ldflda, fields[i]);
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldflda, s_firstByte);
            code.Emit(OpCodes.Sub);
            code.Emit(OpCodes.Conv_I4);
            code.Emit(OpCodes.Stelem_I4);
        }
        code.Emit(OpCodes.Ret);

        var probe = RuntimeHelpers.GetUninitializedObject(type);
        GC.SuppressFinalize(probe);
        measure.CreateDelegate<Action<object, int[]>>()(probe, offsets);
        return offsets;
    }

    public static ref byte FirstByteOf(object owner) => ref Unsafe.As<AnyObject>(owner).FirstByte;

    private static readonly FieldInfo s_firstByte = typeof(AnyObject).GetField(nameof(AnyObject.FirstByte))!;

    private sealed class AnyObject
    {
        public byte FirstByte;
    }
}
