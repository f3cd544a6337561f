// Starts the official Socket.IO server on the loopback, on the port given or on a free one, and prints the port.
import {createServer} from 'node:http';
import {Server} from 'socket.io';

const web = createServer();
const options = {pingInterval: 150, pingTimeout: 10000};  // patient, since a busy machine is no fault of the client's

// The game's server, at the default path.
new Server(web, options).on('connection', socket => {
  socket.conn.on('heartbeat', () => socket.emit('heartbeat'));
  socket.on('ask', record => socket.emit('answer', record, [1, 2], 'last'));
  socket.on('ask for bytes', () => {
    socket.emit('bytes', Buffer.from('coins'));
    socket.emit('answer', null);
  });
  socket.on('send me away', () => socket.disconnect());
});

// A second one with a path of its own, which tells what it was asked with, and makes up for lost connections.
const rooms = new Server(web, {...options, path: '/rooms/', connectionStateRecovery: {}});
rooms.on('connection', socket => {
  socket.emit('room', socket.handshake.query.room);
  socket.on('lose me', () => {
    socket.conn.close();
    setTimeout(() => rooms.emit('room', 'news'), 50);
  });
});

web.listen(Number(process.argv[2] ?? 0), '127.0.0.1', () => console.log(web.address().port));
process.stdin.resume().on('end', () => process.exit());  // never outlive the test
