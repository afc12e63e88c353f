// Beside those of ../framework/GlobalUsings.cs and ../rules/GlobalUsings.cs.
global using Harrowdell.FTUE;
global using Harrowdell.UIFlow;
global using LBK.MemoryWatcher;
global using Marrowby.UI;
global using Marrowby.UIFlow;
global using StorySequence;
global using StorySequence.Experimental;
global using Vessick.Assets;
global using Vessick.CloudSaves;
global using Vessick.CloudSaves.Actions;
global using Vessick.CloudSaves.CloudBehaviours;
global using Vessick.CloudSaves.ExternalCloudBehaviours;
global using Vessick.ErrorReporting;
global using Vessick.Networking;
global using Vessick.Offers;
global using Vessick.PlayerProfile;
global using Vessick.Purchasing;

// The tutorial has a class of the same name.
global using Version = System.Version;
