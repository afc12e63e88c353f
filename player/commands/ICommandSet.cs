namespace Headless;

/// <summary>The commands of one feature, with their help. <see cref="Commands"/> lists all sets.</summary>
internal interface ICommandSet
{
    string Help { get; }

    /// <summary>False when the command is none of these.</summary>
    bool TryRun(Player player, string command, string rest, TextWriter output);
}
