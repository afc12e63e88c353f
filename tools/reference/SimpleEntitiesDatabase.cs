using Marrowby.Systems;

namespace Plovent.Tools;

/// <summary>All records of one of the sample's contents, or those that its contents share.</summary>
[Record]
public class SimpleEntitiesDatabase : IdleGameEntitiesDatabase;
